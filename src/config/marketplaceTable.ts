import type { ImageName } from './imageSources'

interface Marketplace {
  /** Code of the marketplace in requests, links and stored records. */
  code: `${number}`
  /** Translation key of the marketplace's name. */
  name: string
  /** Name in simplified characters. Older purchase requests contain this name in place of the code. */
  chineseName: string
  icon: ImageName
  /** Code of the marketplace in parcel forecasts (`plfCode`). `undefined` if members can't import their orders. */
  forecastCode: string | undefined
}

/** Marketplaces where the shop buys for its members, in the order in which members see them. */
export const marketplaceTable = {
  taobao: {
    code: '1',
    name: 'common.taobao',
    chineseName: '淘宝',
    icon: 'importIconTb',
    forecastCode: 'ds_tb',
  },
  w1688: {
    code: '4',
    name: 'common.1688',
    chineseName: '1688',
    icon: 'importIcon1688',
    forecastCode: 'ds_1688',
  },
  pdd: {
    code: '3',
    name: 'common.pdd',
    chineseName: '拼多多',
    icon: 'importIconPdd',
    forecastCode: 'ds_pdd',
  },
  jd: { code: '2', name: 'common.jd', chineseName: '京东', icon: 'importIconJd', forecastCode: 'ds_jd' },
  xhs: {
    code: '5',
    name: 'common.xiaohongshu',
    chineseName: '小红书',
    icon: 'importIconXhs',
    forecastCode: undefined,
  },
  goofish: {
    code: '6',
    name: 'common.goofish',
    chineseName: '闲鱼',
    icon: 'importIconXFish',
    forecastCode: undefined,
  },
} as const satisfies Record<string, Marketplace>

type Table = typeof marketplaceTable
export type MarketplaceCode = Table[keyof Table]['code']

/** Marketplaces whose orders members can import as parcel forecasts. */
export type ImportMarketplace = {
  [Name in keyof Table]: Table[Name]['forecastCode'] extends string ? Name : never
}[keyof Table]

export const marketplaceList = Object.values(marketplaceTable)

export const findMarketplace = (code: unknown) =>
  marketplaceList.find((marketplace) => marketplace.code === String(code))

/** Returns a valid marketplace code. Falls back to Taobao. */
export const parseMarketplaceCode = (code: unknown): MarketplaceCode =>
  (findMarketplace(code) ?? marketplaceTable.taobao).code
