import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { MallGoodsRowItem } from '@/components/goods/MallGoodsRowItem'
import { ProductItem } from '@/components/goods/ProductItem'

import type { GoodsListConfig } from './goodsFeed'
import { TbDistributionGoodsItem } from './TbDistributionGoodsItem'

const rebateFeeds = ['tb', 'pdd']
const mallFeeds = ['tbGlobal', '1688SearchGoods', '1688HotSellGoods']

/** The card of an item. Its type depends on the feed and on `showStyle`. */
export function GoodsCell({ item, config }: { item: GoodsItem; config: GoodsListConfig }) {
  const { platformType = '', showStyle, isRandomItemHeight } = config
  if (rebateFeeds.includes(platformType)) return <TbDistributionGoodsItem options={item} />
  if (!mallFeeds.includes(platformType))
    return <ProductItem itemData={item} randomImageHeight={isRandomItemHeight} />
  if (showStyle === 'row') return <ProductItem itemData={item} />
  return <MallGoodsRowItem itemData={item} containerStyle={showStyle !== 'col' && styles.half} />
}

const styles = StyleSheet.create({
  // Two columns: a small padding leaves space for the titles and at the edges of the window.
  half: { width: tpx(176), padding: tpx(6), gap: tpx(4) },
})
