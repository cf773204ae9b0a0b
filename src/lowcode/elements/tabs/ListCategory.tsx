import { useState } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Txt } from '@/components/Txt'
import { currentLanguage } from '@/i18n/language'

import { scaled } from '../../elementStyle'
import { getLocaleText, useLangJson } from '../../langJson'
import type { BindData, PageDesign } from '../../pageDesign'
import { CategoryBar } from './CategoryBar'
import type { ListCategoryConfig } from './listCategoryConfig'
import { ListCategoryPage } from './ListCategoryPage'
import { TabPages } from './TabPages'

export interface ListCategoryProps {
  config: ListCategoryConfig
  /** All pages of the design. Missing in a custom layout. */
  pages?: PageDesign
  bindData?: BindData
  height?: number
  /** Called when the list of a tab is at its top again. */
  onScrollToTop?: () => void
  /** Whether members can scroll the lists and swipe between the tabs. */
  scrollEnabled?: boolean
  /** Whether the tabs have reached the top of the window. */
  isScrolledToFixed?: boolean
}

const noData: BindData = {}

/** Category tabs at the end of a page. Each tab shows another page of the same design. */
export function ListCategory({
  config,
  pages = [],
  bindData = noData,
  height = 400,
  onScrollToTop,
  scrollEnabled = true,
  isScrolledToFixed = false,
}: ListCategoryProps) {
  const { langJson } = useLangJson()
  const [selected, setSelected] = useState(0)
  const { categoryConfigs, titleText, titleImage, topFixedHeaderHeight } = config
  if (!categoryConfigs?.length) {
    return (
      <View style={[styles.nothing, { height }]}>
        <Txt style={styles.notice}>尚未设置分类请配置分类</Txt>
      </View>
    )
  }

  // The shop may have removed the selected tab.
  const current = Math.min(selected, categoryConfigs.length - 1)
  const pageHeight = height - tpx(config.isHaveSearchBar ? 82 : 40)
  const isShortened = isScrolledToFixed && Platform.OS !== 'web'
  return (
    <View style={{ height: height - (isShortened ? scaled(topFixedHeaderHeight) : 0) }}>
      {titleText ? (
        <View style={styles.title}>
          {titleImage ? <Picture source={titleImage} fit="contain" style={styles.titleImage} /> : null}
          <Txt role="heading" style={[styles.titleText, { color: config.titleTextStyle || '#333333' }]}>
            {getLocaleText(titleText, langJson, currentLanguage())}
          </Txt>
        </View>
      ) : null}
      <CategoryBar config={config} current={current} onChange={setSelected} />
      <TabPages
        count={categoryConfigs.length}
        current={current}
        onChange={setSelected}
        height={pageHeight}
        scrollEnabled={scrollEnabled}
        renderPage={(index) => (
          <ListCategoryPage
            pageData={pages[Number(categoryConfigs[index].link)]}
            bindData={bindData}
            height={pageHeight}
            onScrollToTop={onScrollToTop}
            scrollEnabled={scrollEnabled}
            isPinned={isScrolledToFixed && index === current}
          />
        )}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  nothing: { alignItems: 'center', justifyContent: 'center', padding: tpx(20) },
  notice: { fontSize: tpx(14), color: '#666666' },
  title: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: tpx(16), paddingVertical: tpx(12) },
  titleImage: { width: tpx(20), height: tpx(20), marginRight: tpx(8) },
  titleText: { fontSize: tpx(16), fontWeight: '600' },
})
