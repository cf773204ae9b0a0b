/*
 * Shows one earlier declaration as a card and hands back the whole record when the card is
 * pressed. A table of labels and fields drives the layout, so the rendering is two nested loops
 * that know no single field. Nothing is stored or changed here; the receiver decides which values
 * to use.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t, checkIsLargeLanguage } from '@/i18n/language'
import type { Amount, Id } from '@/services/mainApi/types'

/** The customs declaration of an earlier order. */
export interface DeclarationHistoryRecord {
  /**
   * Serves as the React key in the history list, so it must be unique there.
   */
  id: Id
  declarationItemName?: string
  declarationItemNameEn?: string
  declarationItemQt?: Amount
  declarationItemPrice?: Amount
  /**
   * Shown as it comes in the record, not recomputed from price and quantity.
   */
  declarationItemTotalPrice?: Amount
  declarationName?: string
  declarationMobilePhone?: string
  declarationCardNo?: string
  /**
   * Not part of `rows`, so the card doesn't show it, but `InformantEdit` copies it into the form.
   */
  buyerMessage?: string
}

interface InformantHistoryItemProps {
  itemData: DeclarationHistoryRecord
  onItemClick: (record: DeclarationHistoryRecord) => void
}

/**
 * Each inner array is one row, and each pair holds a key under `text.` and the record's field. The
 * first label of a row is also the row's React key, so it must differ from row to row, and the
 * labels within a row must differ from each other.
 */
const rows: [label: string, field: keyof DeclarationHistoryRecord][][] = [
  [['declarationItemName', 'declarationItemName']],
  [['declarationItemNameEn', 'declarationItemNameEn']],
  [
    ['declarationQuantity', 'declarationItemQt'],
    ['declarationUnitPrice', 'declarationItemPrice'],
    ['declarationTotalPrice', 'declarationItemTotalPrice'],
  ],
  [
    ['declarant', 'declarationName'],
    ['phoneNumber', 'declarationMobilePhone'],
  ],
  [['declarantIdCardNumber', 'declarationCardNo']],
]

export function InformantHistoryItem({ itemData, onItemClick }: InformantHistoryItemProps) {
  // Labels get a fixed width in these languages, so that the values start at the same position.
  const isLarge = checkIsLargeLanguage()
  // A missing value leaves an empty text beside its label. `??` replaces only null and undefined,
  // so a quantity of 0 is still shown.
  return (
    <Press onPress={() => onItemClick(itemData)} style={styles.card}>
      {rows.map((pairs) => (
        <View key={pairs[0][0]} style={styles.row}>
          {pairs.map(([label, field]) => (
            <View key={label} style={[styles.pair, isLarge && styles.largePair]}>
              <Txt numberOfLines={2} style={[styles.label, isLarge && styles.largeLabel]}>
                {`${$t(`text.${label}`)}:`}
              </Txt>
              <Txt numberOfLines={2} style={styles.value}>
                {itemData[field] ?? ''}
              </Txt>
            </View>
          ))}
        </View>
      ))}
      <View style={styles.circle} />
    </Press>
  )
}

/**
 * The circle is positioned absolutely, and the wider right padding of the card makes room for it.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.xs,
    marginBottom: space.m,
    padding: space.m,
    paddingRight: space.xxl,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m, rowGap: space.xs },
  pair: { flexDirection: 'row', gap: space.xs, maxWidth: '100%' },
  largePair: { marginBottom: tpx(2) },
  label: { ...type.caption, color: colors.textFaint },
  largeLabel: { width: tpx(120) },
  value: { ...type.caption, color: colors.text, flexShrink: 1 },
  circle: {
    position: 'absolute',
    top: space.m,
    right: space.m,
    width: tpx(14),
    height: tpx(14),
    borderWidth: 1,
    borderColor: colors.placeholder,
    borderRadius: radius.pill,
  },
})
