/*
 * Provides the pieces from which parcel cards are built: a grid of labelled details, a button that
 * copies the waybill number, and helpers that choose the number and warehouse to show. Most
 * missing values appear as a placeholder, so that the grid keeps its shape.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { MemberPackage } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { copyText } from '@/utils/copyText'

import { kilograms } from '../model'

export const noValue = '--'
/**
 * Shared by the copy button and by details styled as links.
 */
const linkBlue = '#4aa4f8'

/** Returns the waybill number of the parcel's last leg, or that of the first leg if there is none yet. */
export const numberOf = ({ tailWaybillNo, firstWaybillNo = '' }: MemberPackage) =>
  String(tailWaybillNo ?? '') || firstWaybillNo

/**
 * Copies the number chosen by `numberOf`: with an empty last-leg number and a first-leg number
 * "A1", that is "A1". Without either number the button is still shown, but pressing it does
 * nothing.
 */
export function CopyNumber({ parcel }: { parcel: MemberPackage }) {
  const number = numberOf(parcel)
  const copy = () => {
    if (number) void copyText(number, 'text.copyToClipboardSuccess')
  }
  return (
    <Press small label={`${$t('text.copy')} ${number}`} onPress={copy}>
      <Txt style={styles.copy}>{$t('text.copy')}</Txt>
    </Press>
  )
}

interface FactProps {
  label: string
  children: ReactNode
  /** Whether the detail takes the full width instead of half of it. */
  wide?: boolean
  /**
   * Changes the colour alone; the detail does not become pressable.
   */
  isLink?: boolean
  /**
   * Maximum number of text lines, after which the value is cut off.
   */
  lines?: number
}

/**
 * The children are placed inside a text element, so they should be text or numbers rather than
 * views.
 */
export const Fact = ({ label, children, wide, isLink, lines = 1 }: FactProps) => (
  <View style={[styles.fact, wide && styles.wide]}>
    <Txt numberOfLines={1} style={styles.label}>
      {label}
    </Txt>
    <Txt numberOfLines={lines} style={[styles.value, isLink && styles.link]}>
      {children}
    </Txt>
  </View>
)

interface ParcelFactsProps {
  parcel: MemberPackage
  /**
   * Shown as it is, without a placeholder, so callers should pass finished text such as the result
   * of `warehouseOf`.
   */
  warehouse?: string
  isWarehouseBlue: boolean
  /**
   * Further details, placed after the remark in the same wrapping grid.
   */
  children?: ReactNode
}

/** Details of a parcel, for both kinds of cards on the home screen. */
export function ParcelFacts({ parcel, warehouse, isWarehouseBlue, children }: ParcelFactsProps) {
  const text = (value?: string) => getTransfersTextByKey(value) || noValue
  // A fee of 0 is a real value and is shown as 0, whereas a missing or empty one becomes "--".
  const fee = parcel.advanceAmount
  return (
    <View style={styles.facts}>
      <Fact label={$t('text.sendToWarehouse')} isLink={isWarehouseBlue}>
        {warehouse}
      </Fact>
      <Fact label={$t('text.logisticsCompany')}>{text(parcel.expressCompanyName)}</Fact>
      <Fact label={$t('text.itemName')}>{text(parcel.itemName)}</Fact>
      <Fact label={$t('text.actualWeight')}>{`${kilograms(parcel.grossWeight)}KG`}</Fact>
      <Fact label={$t('text.cargoType')}>{text(parcel.itemTypeName || parcel.itemType)}</Fact>
      <Fact label={$t('text.additionalFee')}>{fee || fee === 0 ? fee : noValue}</Fact>
      <Fact wide label={$t('text.remark')}>
        {parcel.customerRemark || noValue}
      </Fact>
      {children}
    </View>
  )
}

/**
 * Prefers the translated name, then the code, then the placeholder, so the result is never empty.
 */
export const warehouseOf = ({ warehouseName, warehouseCode }: MemberPackage) =>
  getTransfersTextByKey(warehouseName) || warehouseCode || noValue

/**
 * Two details of 50% fill a row exactly. The space between columns is therefore padding inside
 * each detail, since a column gap would push the second one onto the next row.
 */
const styles = StyleSheet.create({
  copy: { ...type.caption, color: linkBlue },
  facts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.s },
  fact: { width: '50%', paddingRight: space.s },
  wide: { width: '100%' },
  label: { fontSize: tpx(11), lineHeight: tpx(16), color: colors.textFaint },
  value: { fontSize: tpx(13), lineHeight: tpx(18) },
  link: { color: linkBlue },
})
