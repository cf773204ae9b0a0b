/*
 * Turns a parcel record into the labelled lines that its screen lists, with amounts, weights and
 * times already formatted as text. The small helpers treat missing input as zero or as no entry,
 * so parcelFacts can build the whole list in one expression. Spread arrays of zero or one element
 * decide whether an optional line appears.
 */
import dayjs from 'dayjs'

import { addition, division, multiplication } from '@/base/decimal'
import { $t } from '@/i18n/language'
import type { MemberPackage, MemberPackageDetail } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

/**
 * A fact without a value still gives a line with its label. Lines that should vanish when empty go
 * through optionalFact or a condition instead.
 */
export interface ParcelFact {
  label: string
  value?: string
  canBeCopied?: boolean
}

/**
 * Accepts a single number, a list or nothing: 'A' gives ['A'], ['A', ''] gives ['A'], and a
 * missing value gives [].
 */
export const tailWaybillsOf = ({ tailWaybillNo }: MemberPackage) =>
  [tailWaybillNo ?? []].flat().filter(Boolean)

/** Members can edit the declaration of a parcel until its consolidation is approved. */
export const canBeChanged = ({ packageStatus }: MemberPackage) =>
  Boolean(packageStatus) && Number(packageStatus) < 140

/**
 * Missing or non-numeric input counts as 0, so NaN can't spread through the sums below.
 */
const amount = (value: unknown) => Number(value) || 0
const kilograms = (grams: unknown) => `${division(amount(grams), 1000)} kg`

/**
 * Counts full days only: 47 hours give 1. A missing or unreadable time gives 0.
 */
function daysSince(time?: string) {
  const days = time ? dayjs().diff(dayjs(time), 'day') : 0
  return days || 0
}

/** The lines of the parcel screen. */
export function parcelFacts(parcel: MemberPackage): ParcelFact[] {
  const lines = parcel.memberPackageDetailList ?? []
  const names = (field: keyof MemberPackageDetail) =>
    lines
      .map((line) => getTransfersTextByKey(line[field]))
      .filter(Boolean)
      .join(', ')
  // Uses the decimal helper since plain floating-point addition turns 0.1 + 0.2 into
  // 0.30000000000000004.
  const sum = (field: keyof MemberPackageDetail) =>
    lines.reduce((total, line) => addition(total, amount(line[field])), 0)
  const { length, width, height } = parcel
  // One missing side makes the whole volume 0; 30, 20 and 10 give 6000.
  const volume = multiplication(multiplication(amount(length), amount(width)), amount(height))
  const tailWaybills = tailWaybillsOf(parcel).join(', ')
  const fact = (name: string, value?: string): ParcelFact => ({ label: $t(`parcelDetail.${name}`), value })
  const optionalFact = (name: string, value?: string) => (value ? [fact(name, value)] : [])

  return [
    { ...fact('trackingNumber', parcel.firstWaybillNo), canBeCopied: true },
    ...optionalFact('tailWaybillNo', tailWaybills).map((waybillFact) => ({
      ...waybillFact,
      canBeCopied: true,
    })),
    fact('itemName', names('itemName')),
    fact('itemNameEn', names('itemEnName')),
    fact('itemType', parcel.itemTypeName),
    fact('warehouse', parcel.warehouseName),
    fact('grossWeight', kilograms(parcel.grossWeight)),
    fact('throwWeight', kilograms(parcel.throwWeight)),
    fact('quantity', `${sum('itemQty')}`),
    fact('unitPrice', `${sum('itemPrice')} CNY`),
    fact('totalVolume', `${volume} cm³`),
    ...(amount(parcel.advanceAmount) > 0 ? [fact('advanceAmount', `${parcel.advanceAmount} CNY`)] : []),
    fact('ibReceiptTime', parcel.ibReceiptTime),
    fact('ibPutawayTime', parcel.ibPutawayTime),
    fact('daysInWarehouse', `${daysSince(parcel.ibReceiptTime)} ${$t('parcelDetail.days')}`),
    ...(parcel.itemCustomsCode
      ? [{ label: $t('parcel.itemCustomsCode'), value: parcel.itemCustomsCode }]
      : []),
    ...optionalFact('remark', parcel.remark),
    ...optionalFact('customerRemark', parcel.customerRemark),
  ]
}
