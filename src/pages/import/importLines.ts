import { division, formatDecimal, parseAmount } from '@/base/decimal'
import { parseJson } from '@/base/json'
import { localStorage } from '@/base/storage'
import { parseWaybills } from '@/base/waybills'
import { recordsOf, textOf } from '@/components/webview/webViewMessage'
import { findMarketplace } from '@/config/marketplaceTable'
import type { PackageForecast, PackageForecastResult } from '@/services/mainApi/types'

/** An imported order in the submit form. Numbers are strings, as the member has entered them. */
export interface ImportLine {
  orderNo: string
  expressNo: string
  expressName: string
  goodsName: string
  goodsAccount: string
  goodsPrice: string
  cargoType?: CargoType
}

/** Names of the cargo types, appended to the goods name of a forecast. Always in Chinese. */
const cargoNames = {
  generalGoods: '普货',
  foodLine: '食品专线',
  specialA: '特A',
  specialB: '特B',
  specialC: '特C',
}
export type CargoType = keyof typeof cargoNames
export const cargoTypes = Object.keys(cargoNames) as CargoType[]

const key = 'thirdPartyImportOrderData'
const pdd = 3

export function readImportLines(): ImportLine[] {
  return (recordsOf(parseJson(localStorage.getItem(key))) ?? []).map((record) => ({
    orderNo: textOf(record.orderNo),
    expressNo: textOf(record.expressNo),
    expressName: textOf(record.expressName),
    goodsName: textOf(record.goodsName),
    goodsAccount: textOf(record.goodsAccount),
    goodsPrice: textOf(record.goodsPrice),
  }))
}

export const removeImportLines = () => localStorage.removeItem(key)

/** Returns the label key of the first missing field. */
export function validateImportLine({ orderNo, expressNo, goodsName }: ImportLine): string | undefined {
  if (!orderNo.trim()) return 'taobaoOrderSubmit.orderNumber'
  if (!parseWaybills(expressNo).length) return 'taobaoOrderSubmit.trackingNumber'
  if (!goodsName.trim()) return 'common.goodsName'
}

/** Returns the price of one piece for the forecast. Imported orders have the total price, except those of PDD. */
function unitPrice({ goodsAccount, goodsPrice }: ImportLine, platform: number): string {
  const quantity = parseAmount(goodsAccount)
  const total = parseAmount(goodsPrice)
  return platform === pdd || !quantity || !total || quantity === 1
    ? goodsPrice
    : formatDecimal(division(total, quantity))
}

/** Creates one forecast per parcel. A parcel can contain goods of several orders. */
export function importForecasts(
  lines: ImportLine[],
  platform: number,
  { warehouseCode, warehouseName }: Pick<PackageForecast, 'warehouseCode' | 'warehouseName'>,
): PackageForecast[] {
  const forecasts = new Map<string, PackageForecast>()
  for (const line of lines) {
    const goods = {
      itemName: line.cargoType ? `${line.goodsName}-${cargoNames[line.cargoType]}` : line.goodsName,
      itemEnName: '',
      itemQty: line.goodsAccount,
      itemPrice: unitPrice(line, platform),
    }
    for (const waybillNo of parseWaybills(line.expressNo)) {
      const { detailList = [] } = forecasts.get(waybillNo) ?? {}
      forecasts.set(waybillNo, {
        firstWaybillNo: waybillNo,
        waybillNo,
        forecastTotalPiece: 1,
        remark: '',
        warehouseCode,
        warehouseName,
        plfFullfillOrderno: line.orderNo.trim().split('__')[0],
        plfCode: findMarketplace(platform)?.forecastCode,
        ...forecasts.get(waybillNo),
        detailList: [...detailList, goods],
      })
    }
  }
  return [...forecasts.values()]
}

/**
 * Returns the lines that were not saved, without their saved waybill numbers. A response without `results` means that
 * all were saved.
 */
export function unsavedLines(lines: ImportLine[], results: PackageForecastResult[]): ImportLine[] {
  if (!results.length) return []
  const saved = new Set(results.filter(({ status }) => status).map(({ firstWaybillNo }) => firstWaybillNo))
  return lines.flatMap((line) => {
    const unsaved = parseWaybills(line.expressNo).filter((waybillNo) => !saved.has(waybillNo))
    return unsaved.length ? { ...line, expressNo: unsaved.join(', ') } : []
  })
}
