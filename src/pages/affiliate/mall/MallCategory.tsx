/*
 * Requests the category tree, converts it to the shape that `Category` draws, and opens a search
 * for the name of a tapped subcategory. The selected main category is kept here, because its
 * subcategories go down as a separate list.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { withScheme } from '@/base/withScheme'
import { LoadStatus } from '@/components/LoadStatus'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors } from '@/components/style'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { GoodsCategory } from '@/services/mallApi/types'
import { navigationService } from '@/utils/navigationService'

import { Category } from './Category'

/**
 * `name` and `logo` are the keys that `Category` reads by default, hence the renaming.
 */
const toMain = ({ cid: id, cname: name, cpic: logo, subcategories = [] }: GoodsCategory) => ({
  id,
  name,
  logo,
  subcategories,
})
type MainCategory = ReturnType<typeof toMain>

/**
 * An empty or undefined `scpic` ends as an empty string, without a call of `withScheme`.
 */
const toSub = ({ subcid: id, subcname: name, scpic = '' }: MainCategory['subcategories'][number]) => ({
  id,
  name,
  logo: scpic && withScheme(scpic),
})

/** Affiliate goods by category. */
export default function MallCategory() {
  const { top } = useSafeAreaInsets()
  const { data, loading, error, failed, reload } = useLoad(() =>
    mallApi.dtkTbGetSuperCategory({ param: { pageNo: 0, pageSize: 100 } }),
  )
  const categories = (data?.data ?? []).map(toMain)
  const [selected, setSelected] = useState<MainCategory>()
  // Before the first tap the first category is used, which matches the highlight that `Category`
  // puts on index 0. While nothing is loaded, or if the list is empty, the result is an empty
  // array.
  const { subcategories = [] } = selected ?? categories[0] ?? {}
  // `Category` takes `subtractHeight` off the window's height: with a window of 800, 44 for the
  // header and 24 for the status bar, its panes get 732.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('goods.productType')} />
      {data ? (
        <Category
          categoryList={categories}
          subCategoryList={subcategories.map(toSub)}
          subtractHeight={tpx(44) + transStatusBarHeight(top)}
          onCategoryMainClick={setSelected}
          onCategorySubClick={({ name = '' }) =>
            navigationService.navigate('TbDistributionMallSearchPage', { searchText: name })
          }
        />
      ) : (
        <LoadStatus loading={loading} error={error} onRetry={failed ? reload : undefined} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.surface } })
