/*
 * Serves the address book of members, the pickup points and the region lists from records held in
 * memory. Seed functions build the initial records, and the handlers at the end read and change
 * those same objects in `db`, so a saved address shows up in the next request. Adding and
 * modifying both end in `save`, which keeps a single default address per member and builds the
 * answer. Addresses pass through `record` on their way out, which adds display names that aren't
 * derived until then.
 */
import type { CardType, PickupPoint, UserAddress } from '../../src/services/mainApi/types'
import { isSameId, ok, ownRecords, pageOf, fail, type Call, type Feature } from '../backend'
import { nextId } from '../dates'
import type { Db } from '../db'
import { areas } from '../seeds/areas'
import { countries } from '../seeds/countries'
import { addVocabulary, translate } from '../translate'

interface Address extends UserAddress {
  id: number
  memberId?: number
}

/**
 * Regions form a tree of four levels: 1 for countries, then provinces, cities and 4 for districts.
 * Countries have `parentId` 0.
 */
interface Area {
  id: number
  parentId: number
  divisionLevel: number
  code: string
  divisionName: string
  aliasName: string
}

const taipei = {
  country: '中國臺灣',
  province: '台北市',
  city: '台北市',
  cardType: '1',
  cardNo: 'A123456789',
}

/**
 * Builds an approved address in Taipei for member 501. `more` is spread last, so it wins over the
 * defaults: address 504 replaces the country, city and card this way.
 */
const delivery = (id: number, userRealname: string, userMobile: string, more: Partial<Address>): Address => ({
  id,
  addressId: id,
  memberId: 501,
  addressType: 0,
  userRealname,
  userMobile,
  ...taipei,
  defaultState: 0,
  auditStatus: 1,
  ...more,
})

/**
 * The id becomes the end of both phone numbers, so 701 gives numbers ending in 0701. It needs
 * three digits to keep their length.
 */
const pickupPoint = (
  id: number,
  siteCode: string,
  siteName: string,
  mode: '1' | '2',
  place: Partial<PickupPoint>,
) => ({
  id,
  siteCode,
  siteName,
  pickupPointMode: mode,
  dealerShopId: 1001,
  country: '中國臺灣',
  contactMobile: `0223450${id}`,
  contactPhone: `02-2345-0${id}`,
  maxPackageWeight: mode === '1' ? 20 : 5,
  status: 1,
  remark: mode === '1' ? '周一至周六 10:00-21:00' : '24小时自助取件',
  ...place,
})

const inTaipei = (district: string, detailAddress: string, postCode: string) => ({
  province: '台北市',
  city: '台北市',
  district,
  detailAddress,
  postCode,
})

/** All regions, each with the id of its parent. */
function createAreas(): Area[] {
  // Regions below the countries get ids from 1001 on, which keeps them apart from the small ids of
  // the countries.
  let id = 1000
  const all: Area[] = []
  // Returns the new id, which callers pass on as the parent of the next level.
  const add = (
    parentId: number,
    divisionLevel: number,
    divisionName: string,
    code = '',
    aliasName = divisionName,
  ) => {
    // Countries are numbered by their position in `all`: 1, 2, 3 and so on. This works because all
    // of them are added before the first province.
    const area = {
      id: parentId ? ++id : all.length + 1,
      parentId,
      divisionLevel,
      code,
      divisionName,
      aliasName,
    }
    all.push(area)
    return area.id
  }
  // Countries have an English name, too, for members who don't read Chinese.
  const roots = countries.map(({ country, code }) => {
    // Names that start with 中国 or 中國 stay as they are, such as 中國臺灣; other names are translated
    // into English.
    const aliasName = /^中[国國]/.test(country) ? country : translate(country, 'en')
    return [country, add(0, 1, country, code, aliasName)] as const
  })
  for (const [country, root] of roots) {
    // A country without an entry in `areas` remains a root without children.
    for (const [province, cities] of Object.entries(areas[country] ?? {})) {
      const provinceId = add(root, 2, province)
      for (const [city, districts] of Object.entries(cities)) {
        const cityId = add(provinceId, 3, city)
        // Districts are one text separated by spaces. Splitting an empty text yields one empty
        // piece, which the filter drops; otherwise a city without districts would get a nameless
        // one.
        for (const district of districts.split(' ').filter(Boolean)) add(cityId, 4, district)
      }
    }
  }
  return all
}

/**
 * The seeds cover the different states: 501 is the approved default, 503 waits for a review, 504
 * needs changes and has a remark, and 505 is a pickup address that refers to site TPE01 of outlet
 * 701.
 */
export const seedAddresses = () => ({
  addresses: [
    delivery(501, '王小明', '0912345678', {
      district: '大安區',
      detailAddress: '忠孝東路四段100號5樓',
      postCode: '106',
      defaultState: 1,
    }),
    delivery(502, '王大華', '0922333444', {
      province: '高雄市',
      city: '高雄市',
      district: '苓雅區',
      detailAddress: '四維三路2號',
      postCode: '802',
    }),
    delivery(503, '陳怡君', '0933555777', {
      district: '信義區',
      detailAddress: '松仁路58號',
      postCode: '110',
      auditStatus: 0,
    }),
    delivery(504, '佐藤健一', '0901234567', {
      country: '日本',
      province: '東京都',
      city: '港区',
      district: '芝公園',
      detailAddress: '4丁目2-8',
      postCode: '105-0011',
      cardType: '2',
      cardNo: 'TK1234567',
      auditStatus: 2,
      auditRemark: '请补充楼层和房间号。',
    }),
    delivery(505, '王小明', '0912345678', {
      addressType: 1,
      ...inTaipei('中山區', '南京東路二段12號1樓', '104'),
      ztAddrDealerShopId: 1001,
      ztAddrSiteCode: 'TPE01',
      userPhone: '02-2345-0701',
    }),
  ] as Address[],
  cardTypes: [
    { cardTypeCode: '3', cardTypeName: '居留证', showSequence: 3 },
    { cardTypeCode: '1', cardTypeName: '身份证', showSequence: 1 },
    { cardTypeCode: '2', cardTypeName: '护照', showSequence: 2 },
  ] as CardType[],
  outlets: [
    pickupPoint(701, 'TPE01', '南京東路自提點', '1', inTaipei('中山區', '南京東路二段12號1樓', '104')),
    pickupPoint(702, 'TPE02', '公館智能櫃', '2', inTaipei('中正區', '羅斯福路四段85號', '100')),
    pickupPoint(703, 'NTP01', '板橋自提點', '1', {
      province: '新北市',
      city: '新北市',
      district: '板橋區',
      detailAddress: '縣民大道二段7號B1',
      postCode: '220',
    }),
    pickupPoint(704, 'TXG01', '逢甲自提點', '1', {
      province: '台中市',
      city: '台中市',
      district: '西屯區',
      detailAddress: '福星路427號',
      postCode: '407',
    }),
    pickupPoint(705, 'KHH01', '三多智能櫃', '2', {
      province: '高雄市',
      city: '高雄市',
      district: '苓雅區',
      detailAddress: '三多四路21號',
      postCode: '802',
    }),
  ],
  areas: createAreas(),
})

/**
 * Approved addresses have an empty label. `record` treats a missing status as approved, too.
 */
const states: Record<string, string> = { 0: '待审核', 1: '', 2: '需修改' }

/**
 * Returns a copy and leaves the stored address alone. `cardTypeCode` takes precedence: if a
 * request stores code 2 on an address with `cardType` 1, the answer has `cardType` 2. The derived
 * fields come after the spread, so they replace outdated names that a client sent back.
 */
const record = (db: Db, address: Address) => {
  const card = address.cardTypeCode ?? address.cardType
  return {
    ...address,
    cardType: card,
    cardTypeName: db.cardTypes.find(({ cardTypeCode }) => cardTypeCode === card)?.cardTypeName,
    addressTypeName: address.addressType === 1 ? '自提' : '快递',
    auditStatusName: states[address.auditStatus ?? 1],
  }
}

/**
 * Callers need the stored objects themselves, not copies: `modify` assigns to them, `save`
 * compares them by identity and `remove` looks them up with `indexOf`.
 */
const ownAddresses = (call: Call) => ownRecords(call.db.addresses, call)

function list(call: Call) {
  const { addressType, userRealname = '', pageNo, pageSize } = call.param
  // Types are compared as text, so 0 and '0' find the same addresses, and an address without a
  // type counts as 0. An empty type or name doesn't filter.
  const found = ownAddresses(call).filter(
    (one) =>
      (addressType === undefined ||
        addressType === '' ||
        String(one.addressType ?? 0) === String(addressType)) &&
      String(one.userRealname).includes(userRealname),
  )
  const dataList = pageOf(found, pageNo, pageSize).map((address) => record(call.db, address))
  return ok({ dataList, totalRecord: found.length })
}

/**
 * Runs after the new values are stored, since it reads the default flag from the address itself.
 * Making 502 the default sets 501 back to 0.
 */
function save(call: Call, address: Address) {
  if (address.defaultState === 1) {
    for (const other of ownAddresses(call)) if (other !== address) other.defaultState = 0
  }
  const { auditStatus } = address
  return ok(
    { id: address.id, auditStatus, auditStatusTips: auditStatus === 0 ? '地址审核后即可使用。' : '' },
    '保存成功',
  )
}

/** With the shop setting `reviewAddresses`, new and edited addresses wait for a review. */
const reviewState = (db: Db) => (db.shopSettings.reviewAddresses ? 0 : 1)

function add(call: Call) {
  const { db, param } = call
  const member = call.requireMember()
  if (!param.userRealname || !param.country) return fail('地址资料不完整')
  const id = nextId()
  // The fields after the spread override whatever the request sends for the id, the owner and the
  // review status.
  const address: Address = { ...param, id, addressId: id, memberId: member.id, auditStatus: reviewState(db) }
  db.addresses.unshift(address)
  return save(call, address)
}

function modify(call: Call) {
  const { db, param } = call
  const address = ownAddresses(call).find(({ id }) => isSameId(id, param.id ?? param.addressId))
  if (!address) return fail('地址不存在')
  // Requests of the edit form lack `auditStatus`: the address needs a new review. The address book sends the whole
  // record to change the default address.
  const isEdit = param.auditStatus === undefined
  // The id and owner are kept even if the request contains others. An edit also clears the old
  // remark, so 504 loses its request for a floor number; a change of the default address keeps the
  // status that was sent.
  Object.assign(address, param, {
    id: address.id,
    memberId: address.memberId,
    ...(isEdit && { auditStatus: reviewState(db), auditRemark: '' }),
  })
  return save(call, address)
}

function remove(call: Call) {
  const address = ownAddresses(call).find(({ id }) => isSameId(id, call.param.addressId))
  if (!address) return fail('地址不存在')
  call.db.addresses.splice(call.db.addresses.indexOf(address), 1)
  return ok(true, '删除成功')
}

function findPickupPoints({ db, param }: Call) {
  const searchFields = [
    'siteName',
    'siteCode',
    'detailAddress',
    'country',
    'province',
    'city',
    'district',
  ] as const
  // A point has to match all given criteria, and a missing one matches everything, as any text
  // contains the empty text. Mode 2 with province 高雄市 finds just 705.
  const found = db.outlets.filter(
    (one) =>
      (!param.pickupPointMode || one.pickupPointMode === String(param.pickupPointMode)) &&
      searchFields.every((field) => String(one[field] ?? '').includes(param[field] ?? '')),
  )
  return ok({ dataList: pageOf(found, param.pageNo, param.pageSize), totalRecord: found.length })
}

/**
 * Region queries return one level at a time: the children of `parentId`, or the countries if it is
 * missing, as it then counts as 0.
 */
export const addresses: Feature = {
  main: {
    '/admin/addressManage/getDefault': (call) => {
      const found = ownAddresses(call).find(({ defaultState }) => defaultState === 1)
      // Without a default address, the response is successful but has no data.
      return ok(found && record(call.db, found))
    },
    '/admin/addressManage/pageList': list,
    '/admin/addressManage/list': (call) => ok(ownAddresses(call).map((address) => record(call.db, address))),
    '/admin/addressManage/add': add,
    '/admin/addressManage/modify': modify,
    '/admin/addressManage/delete': remove,
    '/admin/addressManage/cardTypes/pageList': ({ db }) => ok(db.cardTypes),
    '/admin/addressManage/dealer-shop-zt-address/pageList': findPickupPoints,
    '/portal/addressLibrary/queryAddressList': ({ db, param }) =>
      ok(db.areas.filter(({ parentId }) => parentId === Number(param.parentId ?? 0))),
  },
}

// The keys repeat the texts used above character by character, so changing a text means changing
// its key. Translations are in the order English, Japanese.
addVocabulary({
  待审核: ['Under review', '審査中'],
  需修改: ['Needs changes', '要修正'],
  身份证: ['ID card', '身分証'],
  护照: ['Passport', 'パスポート'],
  居留证: ['Residence permit', '在留カード'],
  '请补充楼层和房间号。': ['Please add floor and room number.', '階数と部屋番号を追記してください。'],
  '地址审核后即可使用。': [
    'You can use the address once it has been reviewed.',
    '審査後にこの住所をご利用いただけます。',
  ],
  '周一至周六 10:00-21:00': ['Mon to Sat 10:00-21:00', '月〜土 10:00-21:00'],
  '24小时自助取件': ['Self-service, 24 hours', '24時間セルフ受け取り'],
})
