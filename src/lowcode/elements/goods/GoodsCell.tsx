import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { MallGoodsRowItem } from '@/components/goods/MallGoodsRowItem'
import { ProductItem } from '@/components/goods/ProductItem'

import type { GoodsListConfig } from './goodsFeed'
import { TbDistributionGoodsItem } from './TbDistributionGoodsItem'

const rebated = ['tb', 'pdd']
const plain = ['tbGlobal', '1688SearchGoods', '1688HotSellGoods']

/** The card of an item, by its feed and the list's look. */
export function GoodsCell({ item, config }: { item: GoodsItem; config: GoodsListConfig }) {
  const { platformType = '', showStyle, isRandomItemHeight } = config
  if (rebated.includes(platformType)) return <TbDistributionGoodsItem options={item} />
  if (!plain.includes(platformType))
    return <ProductItem itemData={item} randomImageHeight={isRandomItemHeight} />
  if (showStyle === 'row') return <ProductItem itemData={item} />
  return <MallGoodsRowItem itemData={item} containerStyle={showStyle !== 'col' && styles.half} />
}

const styles = StyleSheet.create({
  // Two goods side by side: little padding, so that there is room at the window's edges and for the titles.
  half: { width: tpx(176), padding: tpx(6), gap: tpx(4) },
})
