/*
 * Draws an order as a card: a head with checkbox, number, copy button and status, then the waybill
 * number if there is one, then a row for each goods line. The card is controlled by its caller,
 * which passes `isSelected` and changes it in response to `onToggle`. The only logic is the choice
 * between a highlighted and a muted status, which depends on whether the marketplace delivers
 * status codes.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { CopyButton } from '@/components/CopyButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, radius, space, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import type { GoodsLine, OrderView } from './rules/orders'

interface OrderCardProps {
  number: string
  /**
   * Already brought into a common form by the marketplace's rules, so nothing here depends on the
   * site's own format. `status.shown` is displayed, while `status.tested` is only searched for
   * signs of a closed order.
   */
  order: OrderView
  /**
   * Decides which of the two lists below mutes the badge.
   */
  hasStatusCodes: boolean
  isSelected: boolean
  onToggle: () => void
}

/**
 * Looked up as they stand, in any display language, and case-sensitively. They count only if
 * `hasStatusCodes` is true.
 */
const closedCodes = ['交易关闭', 'cancel', 'closed']
/**
 * Translation keys below `taobao.orderImport`, not texts to search for. They are translated on
 * each render, so the match follows the current language.
 */
const closedTexts = ['closed', 'cancelled', 'transactionClosed']

/** A marketplace order, with a checkbox to import it. */
export function OrderCard({ number, order, hasStatusCodes, isSelected, onToggle }: OrderCardProps) {
  const { status, waybill, lines } = order
  const isClosedCode = closedCodes.some((code) => status.tested.includes(code))
  const isClosedText = closedTexts.some((key) => status.tested.includes($t(`taobao.orderImport.${key}`)))
  // The badge follows exactly one list: the codes if the marketplace has them, otherwise the
  // translated texts.
  const isBadgeMuted = hasStatusCodes ? isClosedCode : isClosedText
  // Wider than the badge's condition. With status codes, a translated text alone mutes the text
  // but leaves the badge highlighted. Without them, both depend on the translated texts, so a bare
  // code such as 'cancel' has no effect unless a translated text matches too.
  const isTextMuted = isClosedText || (hasStatusCodes && isClosedCode)
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Press
          small
          role="checkbox"
          aria-checked={isSelected}
          label={`${$t('taobao.orderImport.orderNumber')} ${number}`}
          onPress={onToggle}
          style={styles.check}
        >
          <CheckCircle isSelected={isSelected} />
        </Press>
        <View style={styles.number}>
          <Txt style={styles.label}>{$t('taobao.orderImport.orderNumber')}</Txt>
          <Txt selectable style={type.strong}>
            {number}
          </Txt>
        </View>
        <CopyButton text={number} of={number} doneKey="taobao.orderImport.copySuccess" />
        {status.shown ? (
          <View style={[styles.badge, isBadgeMuted && styles.mutedBadge]}>
            <Txt numberOfLines={1} style={[styles.badgeText, isTextMuted && styles.mutedText]}>
              {status.shown}
            </Txt>
          </View>
        ) : null}
      </View>
      {waybill ? (
        <Txt selectable style={styles.waybill}>
          {`${$t('refund.logisticsNumber')}: ${waybill}`}
        </Txt>
      ) : null}
      {lines.map((line, index) => (
        <GoodsRow key={index} line={line} hasDivider={index > 0} />
      ))}
    </Card>
  )
}

/**
 * One goods line of the order. The caller leaves out the divider for the first line, and uses the
 * index as key, so a row must not keep state of its own. A missing picture is replaced by a
 * default image, and a missing `spec` takes up no space.
 */
const GoodsRow = ({ line, hasDivider }: { line: GoodsLine; hasDivider: boolean }) => (
  <View style={[styles.line, hasDivider && styles.divider]}>
    <Picture source={line.picture || loadImage('emptyDefault')} style={styles.picture} />
    <View style={styles.facts}>
      <Txt numberOfLines={2} style={type.body}>
        {line.name}
      </Txt>
      {line.spec ? (
        <Txt numberOfLines={1} style={styles.spec}>
          {line.spec}
        </Txt>
      ) : null}
      <View style={styles.amounts}>
        <Txt style={styles.amount}>{`${$t('taobao.orderImport.price')} ${line.price}`}</Txt>
        <Txt style={styles.amount}>{`${$t('taobao.orderImport.quantity')} ${line.quantity}`}</Txt>
      </View>
    </View>
  </View>
)

/**
 * In the head, `number` may shrink and the badge is limited to 45% of the width, so that a long
 * order number and a long status fit in one row. The automatic left margin pushes the badge to the
 * right edge.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: space.m, marginBottom: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: tpx(40) },
  check: { justifyContent: 'center' },
  label: { ...type.caption, color: colors.textSoft },
  number: { flexShrink: 1 },
  badge: {
    marginLeft: 'auto',
    maxWidth: '45%',
    paddingVertical: space.xs / 2,
    paddingHorizontal: space.s,
    borderRadius: radius.s,
    backgroundColor: colors.warningSoft,
  },
  mutedBadge: { backgroundColor: colors.field },
  badgeText: { ...type.caption, color: colors.warning },
  mutedText: { color: colors.textFaint },
  waybill: { ...type.caption, color: colors.textSoft, paddingBottom: space.s },
  line: { flexDirection: 'row', gap: space.m, paddingVertical: space.s },
  divider: { borderTopWidth: 1, borderStyle: 'dashed', borderColor: colors.line },
  picture: { width: tpx(50), height: tpx(50), borderRadius: radius.s, backgroundColor: colors.field },
  facts: { flex: 1, gap: space.xs },
  spec: { ...type.caption, color: colors.textFaint },
  amounts: { flexDirection: 'row', justifyContent: 'space-between' },
  amount: { ...type.caption, color: colors.textSoft },
})
