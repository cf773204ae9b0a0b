/*
 * Shows one change of the gold balance as a card: badge, name and time of the change, amount and,
 * if present, a remark and a voucher link. The code of the change type picks both the badge and
 * the name, each with its own fallback, so an unknown code still gives a complete card. Pressing
 * the link only hands the record to the parent, which decides how to show the voucher.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { GoldFlow } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrencyRate } from '@/utils/currency'

/**
 * Color and picture by change type. Other codes borrow the entry of 14, so that one has to stay.
 */
const badges: Record<string, [color: string, picture: string]> = {
  13: ['#FF9C01', 'flowChangeType13'],
  14: ['#0052DB', 'flowChangeType14'],
  16: ['#DD5E4F', 'flowChangeType16'],
}

interface DetailItemProps {
  item: GoldFlow
  /** Names of the change types by code. */
  changeTypeNameMap: Record<string, string>
  /**
   * If omitted, the link is still shown but pressing it does nothing.
   */
  onViewFreightDeductLink?: (flow: GoldFlow) => void
}

/** A change of the gold balance. */
export function DetailItem({ item, changeTypeNameMap, onViewFreightDeductLink }: DetailItemProps) {
  const { convertAmount, getCurrencySymbol } = useCurrencyRate()
  // Serves only to find the sign and to detect zero; the card converts the original value for
  // display.
  const change = Number(item.changePaymentAmount)
  // A change of zero gets no card; '0.00' and `null` count as zero too. The return has to stay
  // below the hook, since React needs the same hooks in each render.
  if (change === 0) return null
  // A string, to match the keys of both lookups. Code 23, for example, has no badge and takes that
  // of 14, while its name comes from `changeTypeNameMap['23']`, or is "23" as long as the names
  // are unknown.
  const kind = String(item.changeType ?? '')
  const [color, picture] = badges[kind] ?? badges[14]
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <View style={[styles.badge, { backgroundColor: color }]}>
          <Picture source={loadImage(picture)} fit="contain" style={styles.icon} />
        </View>
        <View style={styles.kind}>
          <Txt style={type.strong}>{getTransfersTextByKey(changeTypeNameMap[kind] ?? kind)}</Txt>
          <Txt style={styles.soft}>{item.changeTime}</Txt>
        </View>
        <Txt style={[type.subtitle, { color: change > 0 ? '#FF9C01' : colors.text }]}>
          {change > 0 ? '+' : ''}
          {convertAmount(item.changePaymentAmount)}
          {getCurrencySymbol()}
        </Txt>
      </View>
      {item.orderDetailRemark || item.freightDeductLink ? (
        <View style={styles.foot}>
          <Txt numberOfLines={1} style={styles.remark}>
            {getTransfersTextByKey(item.orderDetailRemark)}
          </Txt>
          {item.freightDeductLink ? (
            <Press onPress={() => onViewFreightDeductLink?.(item)} style={styles.voucher}>
              <Txt style={styles.link}>{$t('goldRecharge.viewVoucher')}</Txt>
            </Press>
          ) : null}
        </View>
      ) : null}
    </Card>
  )
}

/**
 * `remark` takes the free width and may shrink, so a long one is cut off on its single line and
 * leaves room for the voucher link.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: space.m, marginBottom: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.s },
  badge: {
    width: tpx(36),
    height: tpx(36),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  icon: { width: tpx(20), height: tpx(20) },
  kind: { flex: 1 },
  soft: { ...type.caption, color: colors.textSoft },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: tpx(36),
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  remark: { ...type.caption, flex: 1, minWidth: 0, color: colors.textSoft },
  voucher: { minHeight: touchTarget, justifyContent: 'center' },
  link: { ...type.caption, fontWeight: '600', color: colors.accent },
})
