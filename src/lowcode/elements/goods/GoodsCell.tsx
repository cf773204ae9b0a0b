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
  return showStyle === 'row' ? <ProductItem itemData={item} /> : <MallGoodsRowItem itemData={item} />
}
