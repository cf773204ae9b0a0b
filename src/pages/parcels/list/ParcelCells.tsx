/*
 * Shows the facts of one parcel as a wrapping grid of label and value pairs, headed by its name.
 * The component first derives display strings from the raw fields, then passes each one to a small
 * local cell that lays out the label and the text. Facts without a value are either replaced by a
 * "not available" text or left out, depending on the field. The caller owns the expanded state and
 * the opening of the parcel; nothing is stored here.
 */
import dayjs from 'dayjs'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useTranslations } from '@/components/useTranslations'
import { loadImage } from '@/config/images'
import { $t, checkIsLargeLanguage } from '@/i18n/language'
import type { MemberPackage } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showAlert } from '@/utils/messages'

import { declaredValue, kilograms } from '../model'

interface ParcelCellsProps {
  parcel: MemberPackage
  /**
   * Adds the cells for goods, putaway time and inbound time. The number of days in the warehouse
   * doesn't depend on it, so it also shows on a collapsed parcel.
   */
  expanded: boolean
  /** Opens the parcel. If it is passed, the parcel's name is a link. */
  onOpen?: () => void
}

/** Details of a parcel, in cells of half or full width. */
export function ParcelCells({ parcel, expanded, onOpen }: ParcelCellsProps) {
  // The default list lets the code below read its length when the field is missing; an empty list
  // shows no cell.
  const { length, width, height, ibReceiptTime, storageArticleDesc, tailWaybillNoList = [] } = parcel
  // In languages with long texts, volume, cargo type and carrier each take a full line. The weight
  // cell keeps its half width, as its text is short.
  const isLong = checkIsLargeLanguage()
  // All three sizes must convert to a number other than zero. Sizes 30, 20 and 10 give
  // "(30*20*10)cm", but if one of them is 0, missing or not numeric, the whole volume counts as
  // unknown.
  const isMeasured = [length, width, height].every((size) => Number(size))
  const unknown = $t('text.notAvailable')
  // Prefers the translated type name, then the raw type. An empty string also falls through to the
  // next choice, because of the || operators.
  const type = getTransfersTextByKey(parcel.itemTypeName) || parcel.itemType || unknown
  // Pairs of label and value, joined into one line of text in the expanded card. A missing
  // quantity or price leaves its label with nothing after it. The total comes from the detail list
  // if there is one, otherwise from the parcel's own amount, and is 0 without either.
  const goods = [
    [$t('text.quantity'), parcel.totalItemQty ?? ''],
    [$t('text.unitPrice'), parcel.itemPrice ?? ''],
    [$t('text.totalPrice'), parcel.detailList ? declaredValue(parcel.detailList) : (parcel.totalAmount ?? 0)],
  ]
  // Called even if the parcel has no storage text, since hooks must run in the same order on every
  // render. The returned function is used later, when the alert opens.
  const translate = useTranslations([storageArticleDesc])
  // Reachable only from the help icon, which needs both a receipt time and a storage text, so the
  // alert is never opened without a message.
  const explainStorage = () =>
    showAlert($t('common.prompt.warningTip'), translate(storageArticleDesc), [
      { text: $t('actions.confirm') },
    ])

  // May be empty. The link then takes the first waybill number as its label, so that it can still
  // be announced.
  const itemName = getTransfersTextByKey(parcel.itemName)
  const name = (
    <Txt numberOfLines={2} style={styles.name}>
      {itemName}
    </Txt>
  )

  // The warehouse days are whole elapsed days, as dayjs cuts off the fraction: a parcel received 3
  // days and 20 hours ago shows 3. They are computed on render, so an open screen doesn't count on
  // by itself.
  return (
    <>
      {onOpen ? (
        <Press role="link" label={itemName || parcel.firstWaybillNo} onPress={onOpen} style={styles.link}>
          {name}
        </Press>
      ) : (
        name
      )}
      <View style={styles.card}>
        <View style={styles.cells}>
          <Cell label={$t('text.volume')} wide={isLong}>
            {isMeasured ? `(${length}*${width}*${height})cm` : unknown}
          </Cell>
          <Cell label={$t('text.cargoType')} wide={isLong}>
            {type}
          </Cell>
          <Cell label={$t('text.actualWeight')}>{`${kilograms(parcel.grossWeight)}KG`}</Cell>
          <Cell label={$t('text.logisticsCompany')} wide={isLong}>
            {getTransfersTextByKey(parcel.expressCompanyName) || unknown}
          </Cell>
          {expanded ? (
            <Cell label={$t('text.cargoInfo')} wide>
              {goods.map(([label, value]) => `${label}:${value}`).join('  ')}
            </Cell>
          ) : null}
          {expanded && parcel.ibPutawayTime ? (
            <Cell label={$t('text.ibPutawayTime')} wide>
              {parcel.ibPutawayTime}
            </Cell>
          ) : null}
          {expanded && ibReceiptTime ? (
            <Cell label={$t('text.inboundTime')} wide>
              {ibReceiptTime}
            </Cell>
          ) : null}
          {tailWaybillNoList.length ? (
            <Cell label={$t('text.tailWaybillNoList')} wide lines={2}>
              {tailWaybillNoList.join(',')}
            </Cell>
          ) : null}
          {ibReceiptTime ? (
            <View style={[styles.cell, styles.wide, styles.days]}>
              <Txt style={styles.fact}>
                <Txt style={styles.label}>{`${$t('text.warehouseDays')}: `}</Txt>
                {`${dayjs().diff(dayjs(ibReceiptTime), 'day')} ${$t('text.days')}`}
              </Txt>
              {storageArticleDesc ? (
                <Press small label={$t('common.prompt.warningTip')} onPress={explainStorage}>
                  <Picture
                    source={loadImage('help')}
                    fit="contain"
                    tint={colors.accent}
                    style={styles.help}
                  />
                </Press>
              ) : null}
            </View>
          ) : null}
          {parcel.itemCustomsCode ? (
            <Cell label={$t('parcel.itemCustomsCode')} wide>
              {parcel.itemCustomsCode}
            </Cell>
          ) : null}
          {parcel.customerRemark ? (
            <Cell label={$t('text.remark')} wide>
              {parcel.customerRemark}
            </Cell>
          ) : null}
        </View>
      </View>
    </>
  )
}

interface CellProps {
  label: string
  /**
   * One string, so callers join values and units in a template literal, as in
   * `${kilograms(parcel.grossWeight)}KG`. Separate JSX pieces would arrive as an array and fail
   * the type check.
   */
  children: string
  wide?: boolean
  /**
   * Maximum number of text lines. Only the list of tail waybill numbers sets it, because that list
   * can be long.
   */
  lines?: number
}

/**
 * The label is nested in the same text as the value, so both wrap together like one sentence
 * instead of forming two columns.
 */
const Cell = ({ label, children, wide, lines }: CellProps) => (
  <View style={[styles.cell, wide && styles.wide]}>
    <Txt numberOfLines={lines} style={styles.fact}>
      <Txt style={styles.label}>{`${label}: `}</Txt>
      {children}
    </Txt>
  </View>
)

const styles = StyleSheet.create({
  name: type.body,
  // If a parcel has no name, its link keeps the height of a line.
  link: { minHeight: type.body.lineHeight },
  card: { padding: space.s, borderRadius: radius.m, backgroundColor: colors.field },
  // This view must have no padding, since native platforms would include the padding in the 50% of a cell.
  cells: { flexDirection: 'row', flexWrap: 'wrap', rowGap: tpx(2) },
  // A cell has half of the width, or the full width if its text is longer.
  cell: { minWidth: '50%', maxWidth: '100%' },
  wide: { width: '100%' },
  fact: { ...type.caption, fontSize: tpx(12) },
  label: { fontSize: tpx(12), color: colors.textFaint },
  days: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  help: { width: tpx(14), height: tpx(14) },
})
