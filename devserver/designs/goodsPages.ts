import { col, corners, layout, row, sides, text, type Element } from './elements'
import { langJson } from './words'

const soft = '#666666'
const card = { backgroundColor: '#ffffff', radius: corners(12), margin: sides(0, 12, 12), width: 351 }
const builtIn = (name: string): Element => ({ type: 'originalComponentsItem', config: { name } })

const offer = (title: string, words: string, name: string) =>
  row(
    [
      col(
        [
          text(title, { fontSize: 14, fontWeight: '600' }),
          text(words, { fontSize: 12, fontColor: soft, margin: sides(4, 0, 0) }),
        ],
        { width: 72, padding: sides(8, 0, 0, 4) },
      ),
      // The fixed size keeps the layout stable while the cards load.
      col([builtIn(name)], { width: 86, height: 86 }),
    ],
    { alignItems: 'top' },
  )

/** Two cards: the latest parcels in storage, and recommended goods. */
export const newest = layout(
  9005,
  [
    row([
      col([offer('新到仓', '可以打包了', 'PackageStateCard')], { width: 164 }),
      col([offer('猜你喜欢', '大家都在买', 'FavoritedCard')], { width: 164 }),
    ]),
  ],
  { ...card, padding: sides(12, 10) },
)

/** Shipping prices by destination. The negative margins compensate for the wide spacing of the built-in view. */
export const services = layout(9009, [builtIn('ProductTabs')], {
  padding: sides(0, 4),
  margin: sides(-8, 0, -31),
})

const goodsPage = (config: object) => ({
  info: { backgroundColor: '#F4F6FB' },
  elements: [{ type: 'goodsList', config: { categoryType: 'goods', showStyle: 'row', ...config } }],
})

/** The contents of `goodsTabs`, in the order of the tabs. */
export const goodsPages = [
  goodsPage({ platformType: 'tbGlobal', isULike: true, cacheDataKey: 'liked' }),
  goodsPage({ platformType: 'tb' }),
  goodsPage({ platformType: '1688SearchGoods', searchKeyword: '收纳' }),
  goodsPage({ platformType: 'tbGlobal', showStyle: 'col', mergeListData: '{"keyword":"鞋"}' }),
]

export const goodsTabs: Element = {
  type: 'listCategory',
  config: {
    categoryConfigs: ['猜你喜欢', '返利好物', '工厂批发', '鞋靴'].map((title, index) => ({
      title,
      link: index + 1,
    })),
    showStyle: 'line',
    activeTextSize: 15,
  },
}

const market = (title: string, more: object) => [
  {
    info: { title, backgroundColor: '#F4F6FB', ...more },
    langJson,
    elements: [newest, goodsTabs],
  },
  ...goodsPages,
]

/**
 * Page designs with goods only. Their tabs stick to the top. In "market-collapsible", native apps also collapse the
 * part above the tabs.
 */
export const markets = {
  market: market('逛逛', {}),
  'market-collapsible': market('逛逛', { isLastTabsPage: true }),
}
