import { Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { ProductItem } from '@/components/goods/ProductItem'
import { PagedList, type PagedListProps } from '@/components/lists/PagedList'

type SuggestedGoodsProps = Omit<PagedListProps<GoodsItem>, 'renderRow' | 'keyOf' | 'columns'>

/** One suggested item. Exported for lists that also contain other rows. */
export const SuggestedItem = ({ item }: { item: GoodsItem }) => (
  <View style={styles.cell}>
    <ProductItem itemData={item} randomImageHeight={Platform.OS !== 'web'} />
  </View>
)

/** Suggested goods in two columns, with a header that scrolls with them. `useSuggestedGoods` returns the `list`. */
export function SuggestedGoods(props: SuggestedGoodsProps) {
  return (
    <PagedList
      orderedRows={0}
      columns={2}
      // Suggestions may repeat an item.
      keyOf={(item, index) => `${item.itemId ?? item.id}+${index}`}
      renderRow={(item) => <SuggestedItem item={item} />}
      empty={null}
      onEndReachedThreshold={0.2}
      showsVerticalScrollIndicator={false}
      {...props}
    />
  )
}

const styles = StyleSheet.create({
  cell: { alignItems: 'center', paddingBottom: tpx(8) },
})
