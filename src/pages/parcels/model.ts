import { addition, division, multiplication } from '@/base/decimal'
import type {
  Amount,
  MemberPackage,
  MemberPackageDetail,
  PackageImage,
  PackageStatsGroup,
} from '@/services/mainApi/types'
import { navigationService } from '@/utils/navigationService'

/**
 * Parcel states, with the names that the back end uses. Three names contain the character \u2F0A, which looks like
 * \u5165 but isn't the same.
 */
export const PackagesStateDic: Record<string, string> = {
  110: '预报\u2F0A库',
  120: '中转\u2F0A库',
  130: '中转上架',
  134: '集运申请中',
  140: '集运申请已通过',
  400: '开始拣货',
  500: '拣货完成',
  670: '装箱中',
  700: '装箱完成',
  720: '集运装箱中',
  724: '集运装箱完成',
  726: '集运交接中',
  728: '集运交接完成',
  730: '海外已\u2F0A库',
  740: '海外已上架',
  900: '已发运',
  990: '取消',
  999: '异常',
}

export const forecast = '110'
/** The states of parcels that are in the warehouse and ready to be shipped. */
export const inStorage = ['120', '130']
/** Returns the filters that load all parcels in a warehouse as a single page of results. */
export const allInStorage = (warehouseCode?: string) => ({
  warehouseCode,
  packageStatusList: inStorage,
  pageNum: 0,
  hasNextPage: true as const,
  pageSize: 3000,
})
export const isInStorage = ({ packageStatus }: MemberPackage) => inStorage.includes(String(packageStatus))

const partsOf = (list?: string) =>
  String(list ?? '')
    .split(',')
    .filter(Boolean)
const sumOf = (list?: string) => partsOf(list).reduce((sum, part) => addition(sum, Number(part)), 0)

export interface FormattedPackage extends MemberPackage {
  stateName: string
  itemAllPrice: number
  itemNumber: number
  itemTypeLength: number
}

/** Adds the fields that the parcel cards on the home screen show. */
export const formatPackageList = (
  parcels: MemberPackage[],
  stateNames: Record<string, string> = PackagesStateDic,
): FormattedPackage[] =>
  parcels.map((parcel) => ({
    ...parcel,
    stateName: parcel.packageStatusName || stateNames[String(parcel.packageStatus)] || '',
    itemAllPrice: sumOf(parcel.itemPrice),
    itemNumber: sumOf(parcel.itemQty),
    itemTypeLength: partsOf(parcel.itemName).length,
  }))

/** Splits a number at the decimal point, since the digits before and after it are shown in two sizes. */
export function splitFormatNumber(value?: number | string | null): [whole: string, decimals: string] {
  if (!value && value !== 0) return ['0', '']
  const [whole, decimals = ''] = String(value).split('.')
  return [whole, decimals]
}

/** Converts grams to kilograms, without rounding. */
export const kilograms = (grams?: Amount) => String(division(Number(grams) || 0, 1000))

export const totalWeight = (parcels: MemberPackage[]) =>
  kilograms(parcels.reduce((sum, { grossWeight }) => addition(sum, Number(grossWeight) || 0), 0))

export const declaredValue = (lines: MemberPackageDetail[] = []) =>
  lines.reduce((sum, line) => addition(sum, multiplication(Number(line.itemPrice), Number(line.itemQty))), 0)

export interface ParcelCounts {
  notArrived: number
  arrived: number
}

export function countsOf(groups: PackageStatsGroup[] = []): ParcelCounts {
  const count = (code: string) =>
    Number(groups.find(({ statsGroupCode }) => statsGroupCode === code)?.packageQty) || 0
  return { notArrived: count('TOBE_RECEIVED'), arrived: count('TOBE_ORDERED') }
}

/** The warehouse's photos, by the waybill number of the parcel. */
export type PhotoBook = Record<string, PackageImage[]>

export function photosByParcel(photos: PackageImage[]): PhotoBook {
  const book: PhotoBook = {}
  for (const photo of photos) (book[photo.firstWaybillNo ?? ''] ??= []).push(photo)
  return book
}

export const openParcelDetail = ({ id, companyCode, firstWaybillNo, warehouseCode }: MemberPackage) =>
  navigationService.navigate('ParcelDetail', { id, companyCode, firstWaybillNo, warehouseCode })
