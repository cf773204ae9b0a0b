/*
 * Builds the group of goods samples: grid cards, row cards, tags and the currency of the shop. The
 * same four items go through each card layout, which makes the layouts comparable. The items
 * differ on purpose in what they lack or get wrong, so the cards also show their fallbacks.
 */
import { StyleSheet, View } from 'react-native'

import { loadImage } from '@/config/images'

import type { GoodsItem } from '../../goods/goodsItem'
import { MallGoodsRowItem } from '../../goods/MallGoodsRowItem'
import { ProductItem } from '../../goods/ProductItem'
import { RebateTag } from '../../goods/RebateTag'
import { TicketTag } from '../../goods/TicketTag'
import { useShortCurrency } from '@/utils/currency'
import { space } from '../../style'
import { Txt } from '../../Txt'
import type { KitGroup } from '../KitPage'

/**
 * The cast isn't checked at run time. If `loadImage` returned something without a `uri`, such as
 * the number of a bundled asset, the item would get undefined as its image.
 */
const pictureOf = (name: string) => (loadImage(name) as { uri: string }).uri

/**
 * A function, so that images are looked up when a sample renders and not while the module loads.
 * Prices come as text, as numbers and as the word 'unknown', and sales as a number, as text or not
 * at all, so cards must cope with each.
 */
const items = (): GoodsItem[] => [
  {
    id: 1,
    image: pictureOf('packageempty'),
    platform: '1688',
    title: '304不锈钢保温杯 大容量便携水杯 学生户外运动水壶',
    desc: '永康市暖阳杯业',
    price: '12.50',
    sales: 1500,
  },
  { id: 2, image: pictureOf('emptyGoods'), title: 'Cable organiser', price: 128, sales: 100 },
  { id: 3, image: 'https://img.test/gone.jpg', title: 'Image that fails to load', price: 9.9 },
  { id: 4, title: 'No image', desc: 'Shop of small things', price: 'unknown', sales: '2万+' },
]

/**
 * A component of its own, because a hook can't be called in the `samples` object. The default ''
 * keeps the word "undefined" out of the text if there is no symbol.
 */
function ShopCurrency() {
  const { nowCurrencyCode, nowCurrencySymbol = '' } = useShortCurrency()
  return <Txt>{`${nowCurrencyCode} ${nowCurrencySymbol}350`}</Txt>
}

const group: KitGroup = {
  title: 'Goods',
  samples: {
    'Grid cards': () => (
      <View style={styles.grid}>
        {items().map((item) => (
          <ProductItem key={item.id} itemData={item} />
        ))}
      </View>
    ),
    'Grid cards of masonry lists': () => (
      <View style={styles.grid}>
        {items()
          .slice(0, 2)
          .map((item) => (
            <ProductItem key={item.id} itemData={item} randomImageHeight />
          ))}
      </View>
    ),
    'Row cards': () => (
      <View style={{ gap: space.s }}>
        {items().map((item) => (
          <MallGoodsRowItem key={item.id} itemData={item} />
        ))}
      </View>
    ),
    Tags: () => (
      <View style={styles.tags}>
        <RebateTag value="3.20" />
        <TicketTag value={20} />
      </View>
    ),
    "The shop's currency": ShopCurrency,
  },
}
export default group

/**
 * The negative margin widens the grid by `space.s` on both sides, into the horizontal padding that
 * `KitPage` gives a group.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs, marginHorizontal: -space.s },
  tags: { flexDirection: 'row', alignItems: 'center' },
})
