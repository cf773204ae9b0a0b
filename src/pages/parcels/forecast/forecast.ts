import { multiplication, normalizeNumber } from '@/base/decimal'
import { parsePastedWaybills, parseWaybills, normalizeWaybill } from '@/base/waybills'
import type { SubOrderRow } from '@/components/suborders/subOrders'
import { $t } from '@/i18n/language'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { PackageForecast, WarehouseEntry } from '@/services/mainApi/types'
import { showToast } from '@/utils/messages'

export interface BatchForm {
  firstWaybillNos: string
  goodsNames: string
  itemEnName: string
  itemQty: string
  itemPrice: string
  itemCustomsCode: string
  remark: string
}

export const emptyBatch: BatchForm = {
  firstWaybillNos: '',
  goodsNames: '',
  itemEnName: '',
  itemQty: '1',
  itemPrice: '10',
  itemCustomsCode: '',
  remark: '',
}

const splitWaybills = (text: string) => [...new Set(parsePastedWaybills(text))]

/** Splits a list of goods names. Unlike waybill numbers, names may contain spaces and occur twice. */
const splitNames = (text: string) => text.split(/[\n,，;；]/).filter(Boolean)

export const hasChinese = (text: string) => /[\u4E00-\u9FA5]/.test(text)

/** Removes characters that an English goods name can't contain. */
export const asEnglish = (text: string) => text.replace(/[^\u0000-\u00FF]/g, '')

/** Returns the declared value of all parcels, or `NaN` if an input is not a number. */
export const batchTotal = ({ firstWaybillNos, itemQty, itemPrice }: BatchForm) =>
  multiplication(
    multiplication(Number(itemPrice), Number(itemQty)),
    splitWaybills(firstWaybillNos).length || 1,
  )

export interface GoodsLine {
  /** Type of goods. Requests contain it as a part of the goods name. */
  category: string
  itemName: string
  itemEnName: string
  itemQty: string
  itemPrice: string
}

export const newLine: GoodsLine = {
  category: '',
  itemName: '',
  itemEnName: '',
  itemQty: '1',
  itemPrice: '10',
}

export interface SingleForm {
  firstWaybillNo: string
  totalQty: number
  detailList: GoodsLine[]
  remark: string
  /**
   * The pieces of the parcel, each with its own waybill number and remark. There is only one piece unless the seller
   * splits the parcel.
   */
  pieces: SubOrderRow[]
  /** The waybill for which the pieces were saved. */
  piecesWaybill: string
}

export const emptySingle: SingleForm = {
  firstWaybillNo: '',
  totalQty: 1,
  detailList: [newLine],
  remark: '',
  pieces: [{ subOrderNo: null, remark: null }],
  piecesWaybill: '',
}

/**
 * Returns the pieces for the current waybill. If the member has corrected it, this changes the numbers that were
 * generated from the former one, such as "SF9900-1"; typed numbers stay.
 */
export function currentPieces({ firstWaybillNo, pieces, piecesWaybill }: SingleForm): SubOrderRow[] {
  const prefix = `${piecesWaybill}-`
  return pieces.map((piece) => {
    const index = piece.subOrderNo?.startsWith(prefix) ? piece.subOrderNo.slice(prefix.length) : ''
    return /^\d+$/.test(index) ? { ...piece, subOrderNo: `${firstWaybillNo}-${index}` } : piece
  })
}

export type ReceivingWarehouse = Pick<WarehouseEntry, 'warehouseCode' | 'warehouseName'>

/**
 * Returns one forecast per waybill number. The nth goods name belongs to the nth number; missing names repeat the first
 * name.
 */
export function batchForecasts(
  form: BatchForm,
  { warehouseCode, warehouseName }: ReceivingWarehouse,
): PackageForecast[] {
  const { itemEnName, itemQty, itemPrice, itemCustomsCode, remark } = form
  const names = splitNames(form.goodsNames)
  return splitWaybills(form.firstWaybillNos).map((number, index) => ({
    firstWaybillNo: number.toUpperCase(),
    waybillNo: number.toUpperCase(),
    itemCustomsCode,
    remark,
    forecastTotalPiece: 1,
    warehouseCode,
    warehouseName,
    detailList: [{ itemName: names[index] ?? names[0], itemEnName, itemQty, itemPrice }],
  }))
}

/** Returns one forecast per waybill number, or per piece of a parcel. All forecasts contain the same goods. */
export function singleForecasts(
  form: SingleForm,
  { warehouseCode, warehouseName }: ReceivingWarehouse,
): PackageForecast[] {
  const { firstWaybillNo, totalQty, detailList, remark, pieces } = form
  const shared = {
    forecastTotalPiece: pieces.length,
    warehouseCode,
    warehouseName,
    detailList: detailList.map(({ category, itemName, ...line }) => ({
      itemName: [itemName, category].filter(Boolean).join('-'),
      ...line,
      // Native: the submit button can be pressed before the field loses focus, so the input may not be normalised yet.
      itemEnName: asEnglish(line.itemEnName),
      itemQty: normalizeNumber(line.itemQty),
      itemPrice: normalizeNumber(line.itemPrice),
    })),
  }
  if (totalQty > 1) {
    return currentPieces(form).map((piece) => ({
      ...shared,
      waybillNo: normalizeWaybill(firstWaybillNo).toUpperCase(),
      firstWaybillNo: normalizeWaybill(piece.subOrderNo ?? '').toUpperCase(),
      remark: piece.remark ?? '',
    }))
  }
  return parseWaybills(firstWaybillNo.toUpperCase()).map((waybillNo) => ({
    ...shared,
    waybillNo,
    firstWaybillNo: waybillNo,
    remark: pieces.length === 1 ? remark : '',
  }))
}

const mainWarehouse = 'QVYT-SZ'

/**
 * Returns the warehouse to which forecast parcels are sent. If there is none, shows a message, because the back end
 * could never match the parcels.
 */
export async function receivingWarehouse(): Promise<ReceivingWarehouse | undefined> {
  const reply = await retryOnce((options) =>
    mainApi.queryCollectionWarehoustList({}, { ...options, untranslated: true }),
  )
  if (reply.success === false) throw reply
  const warehouses = Array.isArray(reply.data) ? reply.data : []
  const warehouse =
    warehouses.findLast(({ warehouseCode }) => warehouseCode === mainWarehouse) ?? warehouses[0]
  if (!warehouse) {
    showToast($t('common.formCheck.pleaseSelect{field}', { field: $t('parcelDetail.warehouse') }))
  }
  return warehouse
}
