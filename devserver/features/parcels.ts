/*
 * Keeps members' parcels in the db.parcels array and answers the requests that list, forecast,
 * edit, cancel and photograph them. A forecast enters through save with state 110; receiveParcel
 * moves it to 120, or cancel moves it to 990. Parcels are changed in place, so later requests see
 * the new state. Lists and counts go through findParcels and requests for one parcel through
 * requireParcel, both limited to the calling member's parcels. What the client gets is built by
 * parcelRecord, which adds derived fields and drops internal ones.
 */
import dayjs from 'dayjs'

import { addition, multiplication } from '../../src/base/decimal'
import type { MemberPackage, MemberPackageDetail } from '../../src/services/mainApi/types'
import { CustomResponse, ok, pageOf, fail, type Call, type Feature } from '../backend'
import { nextId, currentTime } from '../dates'
import type { Db } from '../db'
import { parcels as seed } from '../seeds/parcels'
import { addVocabulary, translateName } from '../translate'

/**
 * The three fields added here stay on the server: parcelRecord takes them out before a parcel is
 * sent.
 */
export interface Parcel extends MemberPackage {
  memberId?: number
  forecastTime?: string
  /** Number of photos that the warehouse took. */
  photos?: number
}

export const seedParcels = () => ({ parcels: seed() })

// As in the real back end, the first two state names contain the character U+2F0A instead of 入.
const stateNames: Record<string, string> = {
  110: '预报\u2F0A库',
  120: '中转\u2F0A库',
  130: '中转上架',
  134: '集运申请中',
  140: '集运申请已通过',
  900: '已发运',
  990: '取消',
}
// The first three keys are read from stateNames so that they contain the same U+2F0A character. A
// key typed with 入 would not equal the state name, and the lookup would miss it.
addVocabulary({
  [stateNames[110]]: ['Forecast', '予告済み'],
  [stateNames[120]]: ['In storage', '入庫済み'],
  [stateNames[130]]: ['In storage', '入庫済み'],
  集运申请中: ['Consolidation applied for', '同梱申請中'],
  集运申请已通过: ['Consolidation approved', '同梱申請承認済み'],
  已发运: ['Shipped', '発送済み'],
  取消: ['Cancelled', 'キャンセル'],
  此运单号已预报过: ['This waybill number is known already', 'この送り状番号は登録済みです'],
  请填写运单号: ['Please enter the waybill number', '送り状番号を入力してください'],
  请选择仓库: ['Please choose a warehouse', '倉庫を選択してください'],
  '包裹已入库，不能取消预报': [
    'The parcel has arrived; the forecast can no longer be cancelled',
    '荷物は入庫済みのため、予告をキャンセルできません',
  ],
})

export const freeStorageDays = 90
/**
 * Counts calendar days, since both times are cut to the start of their day: a parcel received at
 * 23:50 yesterday has been stored for 1 day. Without a receipt time the result is -1, which keeps
 * a parcel that hasn't arrived apart from one that arrived today (0).
 */
export const daysInStorage = ({ ibReceiptTime }: Parcel) =>
  ibReceiptTime ? dayjs().startOf('day').diff(dayjs(ibReceiptTime).startOf('day'), 'day') : -1

/** Joins the goods lines of a parcel into comma-separated fields, which the parcel lists show. */
function joinGoodsLines(lines: MemberPackageDetail[] = []) {
  // Empty values are dropped before joining, so positions in two joined fields needn't correspond:
  // quantities '2' and '' with prices '10.5' and '3' give itemQty '2' but itemPrice '10.5,3'.
  const all = (field: keyof MemberPackageDetail) =>
    lines
      .map((line) => line[field])
      .filter(Boolean)
      .join(',')
  // Missing or non-numeric text counts as 0, so that one incomplete line doesn't turn the totals
  // into NaN. Quantity '2' at price '10.5' plus a line without a quantity gives totalItemQty 2 and
  // totalAmount 21.
  const amount = (text?: string) => (Number.isFinite(Number(text)) ? Number(text) : 0)
  return {
    itemName: all('itemName'),
    itemEnName: all('itemEnName'),
    itemQty: all('itemQty'),
    itemPrice: all('itemPrice'),
    totalItemQty: lines.reduce((sum, { itemQty }) => sum + amount(itemQty), 0),
    totalAmount: lines.reduce(
      (sum, { itemQty, itemPrice }) => addition(sum, multiplication(amount(itemQty), amount(itemPrice))),
      0,
    ),
  }
}

/** A parcel as the client receives it. Only the query for a single parcel includes its goods lines. */
export function parcelRecord(
  db: Db,
  { memberPackageDetailList, memberId, forecastTime, photos, ...parcel }: Parcel,
) {
  const warehouse = db.warehouses.find(({ warehouseCode }) => warehouseCode === parcel.warehouseCode)
  // The order of the spreads matters: goods fields stored on the parcel itself replace those
  // calculated from its lines. A parcel from save has no such fields and gets the calculated ones;
  // updateItem stores them, and so must refresh them whenever it replaces the lines.
  return {
    warehouseName: warehouse?.warehouseName,
    packageStatusName: stateNames[parcel.packageStatus ?? ''],
    ...joinGoodsLines(memberPackageDetailList),
    ...parcel,
  }
}

export const parcelsOf = (db: Db, memberId: number) =>
  db.parcels.filter((parcel) => parcel.memberId === memberId)

function matchesStorageFilters(
  parcel: Parcel,
  { freeStorage = [], inboundDays = -1, ...bounds }: Record<string, any>,
) {
  const days = daysInStorage(parcel)
  // With 90 free days, 0 to 80 days give '0', 81 to 90 give '1' and 91 or more give '2'.
  const isOverdue = days > freeStorageDays ? '2' : days > freeStorageDays - 10 ? '1' : '0'
  // A parcel that hasn't arrived has -1 days and would count as '0' above, so it is excluded
  // explicitly once this filter is in use. An empty list means no filter.
  if (freeStorage.length && (days < 0 || !freeStorage.includes(isOverdue))) return false
  if (inboundDays === 0) return days > 150
  if (inboundDays === 1) return days > 160
  // Both bounds are inclusive. A missing bound becomes NaN, with which no comparison holds, so
  // nothing matches until both are given.
  if (inboundDays === 2) return days >= Number(bounds.inboundDaysMin) && days <= Number(bounds.inboundDaysMax)
  return true
}

/** The member's parcels that match the filters of a list, newest first. */
export function findParcels(
  { db, body, requireMember }: Call,
  states: string[] = body.packageStatusList ?? ['110', '120', '130'],
) {
  // An empty keyword matches every parcel, because any text includes the empty string, even that
  // of a missing waybill number.
  const keyword = String(body.keyword ?? '')
    .trim()
    .toUpperCase()
  // Nothing is sorted here. The order is that of db.parcels, which save maintains by inserting at
  // the front.
  return parcelsOf(db, requireMember().id).filter(
    (parcel) =>
      states.includes(String(parcel.packageStatus)) &&
      (!body.warehouseCode || parcel.warehouseCode === body.warehouseCode) &&
      [parcel.firstWaybillNo, parcel.tailWaybillNo, parcelRecord(db, parcel).itemName].some((text) =>
        String(text ?? '')
          .toUpperCase()
          .includes(keyword),
      ) &&
      matchesStorageFilters(parcel, body),
  )
}

export const parcelCounts = (parcels: Parcel[]) => {
  // States from 134 on belong to neither group. The counts cover just the parcels passed in, so a
  // request whose state list omits 110 gets 0 for TOBE_RECEIVED.
  const count = (...states: string[]) =>
    parcels.filter(({ packageStatus }) => states.includes(String(packageStatus))).length
  return [
    { statsGroupCode: 'TOBE_RECEIVED', packageQty: count('110') },
    { statsGroupCode: 'TOBE_ORDERED', packageQty: count('120', '130') },
  ]
}

function byWarehouse(call: Call) {
  // The explicit states override the request's packageStatusList, but its other filters, such as
  // the keyword, still apply. Warehouses left without parcels are dropped at the end.
  const found = findParcels(call, ['120', '130'])
  return call.db.warehouses
    .map(({ warehouseCode, warehouseName }) => ({
      warehouseCode,
      // The name is translated here, since the client shows warehouse names as they are.
      warehouseName: translateName({ headers: { locale: call.locale } }, warehouseName),
      packageQty: found.filter((parcel) => parcel.warehouseCode === warehouseCode).length,
    }))
    .filter(({ packageQty }) => packageQty)
}

/**
 * Saves forecasts. Each waybill number gets a result of its own: a duplicate doesn't prevent the others from being
 * saved.
 */
function save({ db, body, requireMember }: Call) {
  const member = requireMember()
  const forecasts: Record<string, any>[] = Array.isArray(body.param) ? body.param : []
  // Forecasts are handled in order, and a saved one is in db.parcels before the next is checked.
  // If a request contains the same new number twice, the first is saved and the second is reported
  // as a duplicate.
  const results = forecasts.map((forecast) => {
    const { detailList = [], firstWaybillNo = '', warehouseCode } = forecast
    // The search covers the parcels of all members, not just the caller's. A cancelled parcel
    // (990) doesn't block its number, so it can be forecast again.
    const isKnown = db.parcels.some(
      (parcel) => parcel.firstWaybillNo === firstWaybillNo && parcel.packageStatus !== '990',
    )
    const isWarehouse = db.warehouses.some((one) => one.warehouseCode === warehouseCode)
    const message = !firstWaybillNo
      ? '请填写运单号'
      : isKnown
        ? '此运单号已预报过'
        : isWarehouse
          ? ''
          : '请选择仓库'
    if (message) return { firstWaybillNo, status: false, message }
    const id = nextId()
    // Inserting at the front keeps the lists newest first. It also lets photosOf find the new
    // parcel before a cancelled one with the same number.
    db.parcels.unshift({
      id,
      memberId: member.id,
      memberPackageNo: `HT${id}`,
      firstWaybillNo,
      companyCode: 'HT',
      warehouseCode,
      packageStatus: '110',
      itemCustomsCode: forecast.itemCustomsCode,
      customerRemark: forecast.remark,
      remark: forecast.remark,
      forecastTime: currentTime(),
      memberPackageDetailList: detailList,
    })
    return { firstWaybillNo, status: true, message: '' }
  })
  return ok(results)
}

function requireParcel({ db, requireMember }: Call, id: unknown, memberPackageNo?: string | null): Parcel {
  // Ids are compared as text, since the query string supplies them as strings. The package number
  // is compared only if given; otherwise undefined would match a parcel without a number.
  const found = parcelsOf(db, requireMember().id).find(
    (parcel) =>
      String(parcel.id) === String(id) || (memberPackageNo && parcel.memberPackageNo === memberPackageNo),
  )
  // Throwing ends the calling handler at once, so callers can use the result without a check.
  // Another member's parcel is reported like one that doesn't exist.
  if (!found) throw new CustomResponse(200, fail('找不到该包裹'))
  return found
}

function query(call: Call) {
  const parcel = requireParcel(call, call.query.get('id'), call.query.get('memberPackageNo'))
  const { tailWaybillNo, memberPackageDetailList } = parcel
  return {
    ...ok({
      ...parcelRecord(call.db, parcel),
      memberPackageDetailList,
      tailWaybillNo: tailWaybillNo ? [tailWaybillNo].flat() : [],
    }),
    status: 'SUCCESS',
  }
}

function updateItem(call: Call) {
  const { id, detailList, itemCustomsCode, remark } = call.body
  const parcel = requireParcel(call, id)
  // States are compared as numbers, so 134 can still be edited, while 140, 900 and also the
  // cancelled 990 can't.
  if (Number(parcel.packageStatus) >= 140) return fail('包裹已在处理中，不能修改')
  // An empty array is accepted and clears the goods, with totals of 0; leaving out detailList
  // keeps them.
  if (detailList)
    Object.assign(parcel, { memberPackageDetailList: detailList, ...joinGoodsLines(detailList) })
  if (itemCustomsCode !== undefined) parcel.itemCustomsCode = itemCustomsCode
  // Both fields carry the same text, as in save. An empty string clears them, while undefined
  // leaves them alone.
  if (remark !== undefined) Object.assign(parcel, { remark, customerRemark: remark })
  return ok(true, '保存成功')
}

function cancel(call: Call) {
  const parcel = requireParcel(call, call.body.id)
  if (parcel.packageStatus !== '110') return fail('包裹已入库，不能取消预报')
  // The parcel stays in the array with its new state instead of being removed.
  parcel.packageStatus = '990'
  return ok(true, '已取消')
}

/** Returns the warehouse's photos for these waybill numbers, but only of the member's own parcels. */
function photosOf({ db, origin, member }: Call, waybills: string[]) {
  const parcels = member ? parcelsOf(db, member.id) : []
  return waybills.flatMap((firstWaybillNo) => {
    const parcel = parcels.find((one) => one.firstWaybillNo === firstWaybillNo)
    // A waybill number that isn't found yields no photos instead of an error. For a parcel with id
    // 9001 and 2 photos, the ids are 9001-0 and 9001-1, and the index selects the side that
    // drawPhoto shows.
    return Array.from({ length: parcel?.photos ?? 0 }, (_, index) => {
      const url = `${origin}/storage/photos/parcel.svg?no=${encodeURIComponent(firstWaybillNo)}&side=${index}`
      return { id: `${parcel?.id}-${index}`, firstWaybillNo, url, resizeUrl: url, thumbnailUrl: url }
    })
  })
}

/** Returns an image of a cardboard box with a waybill label, seen from one of three sides. */
function drawPhoto({ query }: Call): never {
  // Only letters, digits, underscores and hyphens remain, because the text goes into the SVG
  // markup without escaping.
  const waybill = (query.get('no') ?? '').replace(/[^\w-]/g, '')
  // Side 4 gives 1; a missing or non-numeric side gives 0.
  const side = Number(query.get('side')) % 3 || 0
  const [face, edge, ground] = [
    ['#c99a62', '#a97c47', '#e9e4dc'],
    ['#d0a56f', '#b08450', '#dfe5ea'],
    ['#bf9059', '#9d713e', '#e6e9df'],
  ][side]
  // Bars start 9 units apart and are 2 to 6 wide, so they never touch: 'A' has code 65, and 65 % 5
  // is 0, which gives width 2.
  const stripes = [...waybill].map(
    (character, index) =>
      `<rect x="${132 + index * 9}" y="206" width="${2 + (character.charCodeAt(0) % 5)}" height="34"/>`,
  )
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400" viewBox="0 0 400 400">
<rect width="400" height="400" fill="${ground}"/><ellipse cx="200" cy="318" rx="150" ry="18" fill="#0002"/>
<path d="M70 130 L110 90 H330 L330 ${130 + side * 4} Z" fill="${edge}"/><rect x="70" y="130" width="260" height="186" fill="${face}"/>
<rect x="${180 - side * 30}" y="130" width="40" height="186" fill="#e6cfa6" opacity=".7"/>
<rect x="120" y="180" width="168" height="88" rx="4" fill="#fff"/><g fill="#222">${stripes.join('')}</g>
<text x="204" y="258" font-family="monospace" font-size="13" text-anchor="middle" fill="#222">${waybill}</text></svg>`
  throw new CustomResponse(200, picture, { 'Content-Type': 'image/svg+xml' })
}

export const parcels: Feature = {
  main: {
    '/member-package/query/page-list': (call) => {
      const found = findParcels(call)
      const page = pageOf(found, call.body.pageNum, call.body.pageSize, 1)
      // The total counts all matches, not just those on this page.
      return ok({ list: page.map((parcel) => parcelRecord(call.db, parcel)), total: found.length })
    },
    '/member-package/query/page-list/stats': (call) => ok(parcelCounts(findParcels(call))),
    '/member-package/queryMemberPackageByWarehouse': (call) => ok(byWarehouse(call)),
    '/platform/member-package/getImagePaths': (call) => ok(photosOf(call, call.body.firstWaybillNos ?? [])),
    '/member-package/queryImages': (call) => ok(photosOf(call, [call.query.get('firstWaybillNo') ?? ''])),
    '/member-package/save': save,
    '/member-package/cancel': cancel,
    'GET /member-package/query': query,
    '/member-package/update/item': updateItem,
  },
  files: { 'GET /photos/parcel.svg': drawPhoto },
}

/** Marks a forecast parcel as received by the warehouse, with a weight and a photo. */
export function receiveParcel(db: Db, { waybill, weight = 1000, warehouseCode }: Record<string, any>) {
  // Any state below 134 qualifies, so a parcel that is already in storage can be received again,
  // which restarts its storage time. The search isn't limited to one member.
  const parcel = db.parcels.find(
    ({ firstWaybillNo, packageStatus }) => firstWaybillNo === waybill && Number(packageStatus) < 134,
  )
  if (!parcel) throw new Error(`There is no forecast parcel ${waybill}`)
  Object.assign(parcel, {
    packageStatus: '120',
    grossWeight: Number(weight),
    ibReceiptTime: currentTime(),
    warehouseCode: warehouseCode ?? parcel.warehouseCode,
    itemType: 'PH',
    itemTypeName: '普货',
    photos: 1,
  })
  return { id: parcel.id }
}
