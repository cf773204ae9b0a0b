/*
 * Serves the settings of the shop, its exchange rates, app update data and translations.
 * `seedShop` supplies the initial data, and the handlers read it from `db` on each request, so
 * changes made there show up in the next response. Addresses of this server are built from the
 * `origin` of the call. Handlers under `main` wrap their data with `ok`, while those under `files`
 * return plain objects.
 */
import { ok, type Feature } from '../backend'
import { systemEntries, translate } from '../translate'

const shopId = 1001
const picture = (name: string) => `/apph5/assets/theme/pyk/${name}.png`

/**
 * Builds new objects on each call, so databases do not share state. The rates get their common
 * fields from the `map` at the end, where a field in a rate would win over the default. At 4.5,
 * 100 yuan are 450 TWD.
 */
export const seedShop = () => ({
  shop: {
    id: shopId,
    title: '海淘集運',
    defaultCurrencyCode: 'TWD',
    defaultLanguage: 'zh-TW',
    openSmsVerify: 0,
    logoUrl: '',
  } as Record<string, any>,
  /** Further settings of the shop. By default, `mallApiUrl` is the URL of this server. */
  shopSettings: {
    clientConfigs: [
      { id: 1, type: 'line', icon: picture('line'), url: 'https://example.com/line', time: '09:00 - 21:00' },
      {
        id: 2,
        type: 'wechat',
        icon: picture('wechat'),
        url: 'https://example.com/wechat',
        time: '09:00 - 18:00',
      },
    ],
  } as Record<string, any>,
  remoteConfig: {
    version: 104,
    bankName: '玉山銀行',
    bankAccount: '海淘集運有限公司',
    bankNo: '808-1234567890',
  },
  updateManifest: { version: 103, content: '', downloadAndroidUrl: '', downloadIosUrl: '' } as Record<
    string,
    unknown
  >,
  appVersions: [] as Record<string, unknown>[],
  /** Exchange rates, in units per yuan. */
  rates: [
    { id: 1, toCurrencyCode: 'TWD', exchangeRate: 4.5 },
    { id: 2, toCurrencyCode: 'USD', exchangeRate: 0.1389 },
    { id: 3, toCurrencyCode: 'JPY', exchangeRate: 20 },
    { id: 4, toCurrencyCode: 'HKD', exchangeRate: 1.08 },
  ].map((rate) => ({ fromCurrencyCode: 'CNY', activeFlag: true, deleteFlag: false, ...rate })) as Record<
    string,
    any
  >[],
})

export const shop: Feature = {
  main: {
    '/admin/dealerShop/queryDealerShop': ({ db, origin }) => {
      // The stored settings are spread last, so a `mallApiUrl` among them replaces the default.
      // The result is encoded twice: a reader parses `offiaccountFollowUrl` first and then the
      // text in `otherJson`.
      const settings = { mallApiUrl: `${origin}/mallapi`, ...db.shopSettings }
      return ok({ ...db.shop, offiaccountFollowUrl: JSON.stringify({ otherJson: JSON.stringify(settings) }) })
    },
    '/cmsadmin/platform/websiteHome/getWebsiteHomePageInfo': ({ db, origin }) =>
      ok({
        websiteHomeUrl: `${origin}/apph5/`,
        siteCode: 'member',
        mobile_SITE_NAME: db.shop.title,
        pc_SITE_NAME: db.shop.title,
      }),
    '/admin/dealerShop/dealerShopDetailByPass': ({ db }) => ok({ currencyRateDTOList: db.rates }),
    '/admin/dealerInfo/getNewAppVersionUpdateRecord': ({ db }) => ok(db.appVersions),
    'GET /frontserver/translate/entries': ({ query }) =>
      ok({ entries: systemEntries(query.get('targetLanguage') ?? '') }),
    '/frontserver/translate/batch': ({ body }) =>
      ok({
        results: (body.texts as string[]).map((sourceText) => ({
          targetLanguage: body.targetLanguage,
          sourceText,
          translatedText: translate(sourceText, body.targetLanguage),
        })),
      }),
  },
  files: {
    'GET /app/bulmo/bulmoAppstoreConfig.json': ({ db }) => ({ data: db.remoteConfig }),
    'GET /app/bulmo/bulmoUpdate.json': ({ db }) => db.updateManifest,
  },
}
