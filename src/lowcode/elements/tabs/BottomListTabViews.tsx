/*
 * Lays out a page with a header, elements that scroll away, a category bar and a goods list per
 * tab. A category is identified by its index in the configuration: this is the tab's name, the
 * selected state and what `CategoryBar` receives and reports. A tap asks the container to jump,
 * and the container reports the tab it shows through `onIndexChange`, which updates the state and
 * thereby the bar. Without tabs, the same elements and bar appear in a plain `ScrollView`.
 */
import { useRef, useState, type ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { Tabs, type CollapsibleRef } from 'react-native-collapsible-tab-view'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { transStatusBarHeight } from '@/base/scale'

import { BackgroundPicture } from '../../BackgroundPicture'
import { ElementItem } from '../../ElementItem'
import type { BindData, DesignPage, PageDesign } from '../../pageDesign'
import { PageHeader } from '../../PageHeader'
import type { PageSplit } from '../../splitElementData'
import { CategoryBar } from './CategoryBar'
import type { ListCategoryConfig } from './listCategoryConfig'
import { splitGoodsPage } from './splitGoodsPage'
import { TabDataLoader } from './TabDataLoader'

export interface BottomListTabViewsProps {
  renderData: PageSplit
  bindData: BindData
  currenPage: DesignPage
  pages?: PageDesign
  topBar?: ReactNode
}

/** A page whose last tabs stay visible while the elements above them scroll away. */
export function BottomListTabViews({
  renderData,
  bindData,
  currenPage,
  pages = [],
  topBar,
}: BottomListTabViewsProps) {
  const insets = useSafeAreaInsets()
  // Stays empty while there are no tabs, hence the `?.` where the bar uses it.
  const tabView = useRef<CollapsibleRef>(undefined)
  const { info } = currenPage
  const config: ListCategoryConfig = renderData.lastTabs?.config ?? {}
  // Drops categories whose page is missing or has no goods list, but keeps the original index. If
  // the second of three is dropped, the indexes are 0 and 2, and position 1 in the container means
  // category 2.
  const tabs = (config.categoryConfigs ?? []).flatMap((entry, index) => {
    const page = pages[Number(entry.link)]
    return page && splitGoodsPage(page).goodsList ? [{ entry, page, index }] : []
  })
  // An index in the configuration, not a position in `tabs`. With 2 selected and tabs 0, 1 and 3
  // left, `current` is 1; with 0 selected and tabs 1 and 2 left, it is 1 as well.
  const [selected, setSelected] = useState(0)
  // The shop may have removed the selected tab: fall back to the one before it.
  const current = (tabs.findLast(({ index }) => index <= selected) ?? tabs[0])?.index ?? 0

  const backgroundColor = info.backgroundColor || 'transparent'
  const withBackground = (children: ReactNode) => (
    <View style={[styles.through, { backgroundColor }]}>
      <BackgroundPicture source={info.backgroundImage} resizeMode={info.backgroundImageResizeMode} />
      {children}
    </View>
  )

  // A function, since the container takes it as a prop while the fallback without tabs calls it
  // directly.
  const renderHeader = () =>
    withBackground(
      renderData.boxEles.map((element, index) => (
        <ElementItem key={index} itemData={element} idx={element.orgIdx || -1} />
      )),
    )
  // `onChange` doesn't set the state itself. The bar follows once the container reports the new
  // tab, so it can't mark a category that has no tab.
  const renderTabBar = () =>
    withBackground(
      <CategoryBar
        tight
        config={config}
        current={current}
        // `jumpToTab` has no effect for a category without goods, which has no tab.
        onChange={(index) => void tabView.current?.jumpToTab(String(index))}
      />,
    )

  // The container's `key` lists the tab indexes, such as `0,2`. If tabs appear or vanish, it
  // mounts again and starts at `current`.
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <PageHeader
        split={renderData}
        info={info}
        bindData={bindData}
        topBar={topBar}
        stripHeight={transStatusBarHeight(insets.top) - 6}
        stripColor={info.statusBarColor || info.backgroundColor}
      />
      {tabs.length ? (
        <Tabs.Container
          key={tabs.map(({ index }) => index).join()}
          ref={tabView}
          initialTabName={String(current)}
          minHeaderHeight={Number(config.topFixedHeaderHeight) || 0}
          containerStyle={{ backgroundColor }}
          headerContainerStyle={[styles.header, { backgroundColor }]}
          pagerProps={{ overScrollMode: 'never', style: styles.pager }}
          onIndexChange={(position) => setSelected(tabs[position].index)}
          renderHeader={renderHeader}
          renderTabBar={renderTabBar}
        >
          {tabs.map(({ entry, page, index }) => (
            <Tabs.Tab key={index} name={String(index)}>
              <TabDataLoader
                categoryConfig={entry}
                page={page}
                bindData={bindData}
                otherElements={splitGoodsPage(page).otherElements}
              />
            </Tabs.Tab>
          ))}
        </Tabs.Container>
      ) : (
        // `Tabs.Container` needs at least one tab.
        <ScrollView>
          {renderHeader()}
          {renderTabBar()}
        </ScrollView>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // Lets drags between the elements through to the list below.
  through: { pointerEvents: 'box-none' },
  header: { shadowColor: 'transparent', elevation: 0 },
  pager: { backgroundColor: 'transparent' },
})
