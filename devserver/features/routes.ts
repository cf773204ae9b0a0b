/*
 * Answers the client's requests about shipping routes, destination countries and prices, using the
 * lists that `seedRoutes` supplies. Requests arrive through the path table in `routes`, and
 * handlers take their arguments from `body` or `param` of the call. `findRoutes` does the
 * filtering behind the option lists, the product list and the logistics services, while the
 * detail, calculation and payment handlers select routes themselves. Routes with a `productType`
 * of their own are kept apart from ordinary ones throughout: the price handlers skip them.
 */
import { CustomResponse, ok, pageOf, fail, type Call, type Feature } from '../backend'
import { shopSymbol } from '../currency'
import type { Db } from '../db'
import { chargedWeight, priceOf, quote } from '../quote'
import { countries, type Country } from '../seeds/countries'
import { routes as seed, type ShippingRoute } from '../seeds/routes'
import { addNames, addVocabulary } from '../translate'
import { parcelsOf } from './parcels'

/**
 * The countries are cloned, so a change to one database leaves the imported constant as it was.
 * `createOrder` compares `orderProcessed` with 300, the code of the first entry in `processings`,
 * and treats any other value as payment after weighing.
 */
export const seedRoutes = () => ({
  countries: structuredClone(countries),
  routes: seed(),
  /** When an order is paid: at once, or after the warehouse has packed and weighed it. */
  processings: [
    { id: 1, code: 300, name: '先付款' },
    { id: 2, code: 100, name: '去外包装，称重后付款' },
    { id: 3, code: 400, name: '由仓库决定，称重后付款' },
  ],
})

/** Finds a country by its code, its name in the address library or its everyday name. */
export const findCountry = (db: Db, name: unknown): Country | undefined =>
  db.countries.find(({ code, country, aliasName }) => [code, country, aliasName].includes(String(name)))

/**
 * The sequence matters: index 0 belongs to `level2` of a request, index 1 to `level3` and index 2
 * to `level4`. `level1` is the country.
 */
const levels = ['cargo', 'freight', 'carrier'] as const
/**
 * Accepts both the code and the name, since `options` gives the client both. A route that lacks
 * the option matches no selected text.
 */
const isNamed = (option: { code: string; name: string } | undefined, text: string) =>
  option?.name === text || option?.code === text

/** The routes that match the options selected so far. */
function findRoutes({ db, body }: Call): ShippingRoute[] {
  // Without a known country, the filter below rejects all routes and the result is an empty list.
  const country = findCountry(db, body.level1)
  const productType = Number(body.productType) || 0
  // Types above 2 select only routes with exactly that `productType`. For ordinary routes, 2
  // selects those with `pickup`, while 0, 1 or text that is no number selects those without.
  const isService = productType > 2
  return db.routes.filter((route) => {
    if (!country || !route.countries.includes(country.code)) return false
    // This also hides a route with its own type from ordinary requests: a route of type 5 fails
    // against a request of type 0. The pickup flag and the levels are not checked for such routes.
    if (isService || route.productType) return route.productType === productType
    if (Boolean(route.pickup) !== (productType === 2)) return false
    // A level that is not selected yet restricts nothing, so the same filter serves each step of
    // the selection.
    return levels.every((level, index) => {
      const chosen = body[`level${index + 2}`]
      return !chosen || isNamed(route[level], chosen)
    })
  })
}

/** The options of the next level: cargo type, freight type, then carrier. */
function options(call: Call) {
  const { level2, level3 } = call.body
  // The deepest selected level decides: with `level3` set the carriers follow, with only `level2`
  // the freight types, and with neither the cargo types.
  const level = levels[level3 ? 2 : level2 ? 1 : 0]
  // Several routes can share an option. The map keeps one entry per code, at the place of its
  // first route, and routes without this level add nothing.
  const found = new Map(
    findRoutes(call).flatMap((route) => (route[level] ? [[route[level].code, route[level]]] : [])),
  )
  return ok(
    [...found.values()].map(({ code, name, note }) => ({
      attrValue: code,
      userDef1: name,
      userDef2: note ?? '',
    })),
  )
}

/**
 * For a route without bands this is `Infinity`, which is why `row` checks the length first.
 */
const lowestPrice = ({ bands }: ShippingRoute) => Math.min(...bands.map(({ price }) => price))

/** Description of a route. The client shows it without translating it. */
const introduction = ({ productDesc, cargo }: ShippingRoute) => productDesc ?? (cargo && goodsOf[cargo.code])
const goodsOf: Record<string, string> = {
  PH: '<p>衣物、玩具、日用品</p>',
  TH: '<p>含电池、液体、粉末的商品</p>',
}

/**
 * With no bands, the spread receives 0 and adds no `lowestPrice` field.
 */
const row = (route: ShippingRoute) => ({
  id: route.id,
  productName: route.productName,
  timeScope: route.timeScope,
  productDesc: introduction(route),
  ...(route.bands.length && { lowestPrice: lowestPrice(route) }),
})

function detail(call: Call) {
  const { db, body } = call
  // Ids are compared as text, so the client may send a number or a string.
  const route = db.routes.find(({ id }) => String(id) === String(body.id))
  if (!route) return fail('线路不存在')
  const destinations = db.countries.filter(({ code }) => route.countries.includes(code))
  return ok({
    ...row(route),
    countryList: destinations.map(({ aliasName }) => ({ countryName: aliasName })),
    transportModeList: route.freight && [{ transportModeName: route.freight.name }],
    carrierList: route.carrier && [{ carrierName: route.carrier.name }],
    customsTypeList: [],
    productCal: { value: JSON.stringify(route.bands) },
  })
}

/** The price of every route to a country, for a weight in kilograms. */
function calculate({ db, body }: Call) {
  const country = findCountry(db, body.countryCode)
  // Rounding removes floating-point remainders: 1.005 kg times 1000 is slightly below 1005 and
  // becomes 1005 grams. A weight that is missing or not a number counts as 0.
  const grams = chargedWeight(Math.round(Number(body.weight) * 1000) || 0)
  // An unknown country gives an empty list, not an error.
  const found = db.routes.filter(
    (route) => !route.productType && country && route.countries.includes(country.code),
  )
  return ok(
    found.map((route) => ({
      id: route.id,
      productName: route.productName,
      carrierList: [route.carrier?.name],
      timeScope: route.timeScope,
      price: priceOf(route, grams),
      freightType: route.freight?.name,
    })),
  )
}

/** Logistics services: routes with a fixed cargo type, freight type and carrier. */
function logisticServices(call: Call) {
  const { ztFlag, country, pageNum, pageSize } = call.param
  // The body is replaced, so only the country and the pickup flag filter here, and no level
  // narrows the result. `totalRecord` counts the routes before paging.
  const found = findRoutes({ ...call, body: { level1: country, productType: ztFlag ? 2 : 0 } })
  const dataList = pageOf(found, pageNum, pageSize, 1).map((route) => ({
    id: route.id,
    code: `LS${route.id}`,
    name: route.productName,
    minFreightTips: `${shopSymbol(call.db)}${lowestPrice(route)}`,
    estimatedTimeTips: `${route.timeScope}天`,
    cargoTypeCode: route.cargo?.code,
    cargoTypeName: route.cargo?.name,
    freightTypeCode: route.freight?.code,
    freightTypeName: route.freight?.name,
    carrierCode: route.carrier?.code,
    carrierName: route.carrier?.name,
  }))
  return ok({ dataList, totalRecord: found.length })
}

function countryRules({ db, param }: Call) {
  const found = findCountry(db, param.country)
  // An unknown country gets a successful response without data.
  if (!found) return ok()
  const { rules, ...country } = found
  // The configuration is encoded on its own and then again as part of the rules, so a reader has
  // to parse `declarationInfoRule` first and `declarationVisibleConfig` inside it second.
  const declarationVisibleConfig = JSON.stringify(rules.declarationVisibleConfig ?? {})
  return ok({ ...country, declarationInfoRule: JSON.stringify({ ...rules, declarationVisibleConfig }) })
}

/** A fictitious ID number for which the real-name check fails. */
const invalidIdNumber = 'A000000000'

function verifyReceiver({ param }: Call) {
  // Name and telephone number must both be present. A failed check is still an `ok` response, with
  // `isSuc` false and a message.
  const isSuc = Boolean(param.name && param.tel) && param.id !== invalidIdNumber
  return isSuc ? ok({ isSuc }) : { ...ok({ isSuc }), msg: '收件人姓名与证件号码不一致' }
}

/** The price for the parcels, the route and the services of a request; `undefined` without a route. */
function quoteOf({ db, requireMember }: Call, body: Record<string, any>) {
  const member = requireMember()
  const ids = (body.memberOrderIdList ?? []).map(String)
  // Only the member's own parcels count. Other ids are dropped without an error.
  const parcels = parcelsOf(db, member.id).filter(({ id }) => ids.includes(String(id)))
  // A request without a known route returns before the parcels are checked, so it gets no amount
  // instead of the message about missing parcels.
  const route = db.routes.find(({ id, productType }) => !productType && String(id) === String(body.productId))
  if (!route) return undefined
  if (!parcels.length) throw new CustomResponse(200, fail('请选择包裹'))
  return quote(db, member.id, route, parcels, body)
}

export const routes: Feature = {
  main: {
    '/portal/destCountryConfig/queryByName': countryRules,
    '/qzUserOrder/queryDestCountryConfig': () => ok({ showWarehouseWeightFlag: true }),
    '/qzUserOrder/queryOrderProcessedList': ({ db }) => ok(db.processings),
    '/qzUserOrder/customerVerify': verifyReceiver,
    '/dealerShopServiceProduct/querySelectList': options,
    '/dealerShopServiceProduct/queryProductList': (call) => ok(findRoutes(call).map(row)),
    '/dealerShopServiceProduct/queryById': detail,
    '/dealerShopServiceProduct/queryCountryList': ({ db }) =>
      ok(
        db.countries
          .filter(({ code }) => db.routes.some((route) => route.countries.includes(code)))
          .map(({ id, code, country, aliasName }) => ({ id, code, countryCode: code, country, aliasName })),
      ),
    '/dealerShopServiceProduct/calList': calculate,
    '/dealerShopServiceProduct/goodsPostCalList': calculate,
    '/logisticService/queryPageList': logisticServices,
    '/qzUserOrder/queryOrderPayAmount/v2': (call) => ok(quoteOf(call, call.body)),
  },
}

// Each entry gives the English and then the Japanese text. The keys have to equal the response
// texts character by character; the last ones are built from `timeScope` just as
// `estimatedTimeTips` is.
addVocabulary({
  先付款: ['Pay now', '先払い'],
  '去外包装，称重后付款': ['Remove outer boxes, pay after weighing', '外装を外し、計量後に支払い'],
  '由仓库决定，称重后付款': ['Let the warehouse decide, pay after weighing', '倉庫に任せ、計量後に支払い'],
  收件人姓名与证件号码不一致: [
    'The recipient’s name does not match the ID number',
    '受取人の氏名と身分証番号が一致しません',
  ],
  按重量计费: ['By weight', '重量制'],
  实际重量与体积重量取大: ['The larger of actual and volumetric weight', '実重量と容積重量の大きい方'],
  离岛地区加收派送费: ['Outlying islands cost extra', '離島は追加配送料がかかります'],
  ...Object.fromEntries(
    seed().map(({ timeScope }) => [`${timeScope}天`, [`${timeScope} days`, `${timeScope}日`]]),
  ),
})

// These keys repeat the texts in `goodsOf`, so change both together.
addNames({
  '<p>衣物、玩具、日用品</p>': ['<p>Clothes, toys, daily goods</p>', '<p>衣類、おもちゃ、日用品</p>'],
  '<p>含电池、液体、粉末的商品</p>': [
    '<p>Goods with batteries, liquids or powders</p>',
    '<p>電池・液体・粉末を含む商品</p>',
  ],
})
