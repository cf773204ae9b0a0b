/*
 * Shows one recharge record as a card with a summary row that folds its details in and out. The
 * summary gives the state, the time and the amounts; the details add the transaction code, the
 * bank and, where they apply, the review time and the reason for a rejection. The card changes no
 * record itself: resubmitting passes the whole item to the parent through `onEditRecord`.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { RechargeRecord } from '@/services/mallApi/types'
import { copyText } from '@/utils/copyText'
import { backendText } from '@/utils/localeText'

import { isRejected, stateText } from './rechargeRecord'

interface RechargeItemProps {
  item: RechargeRecord
  /**
   * Called from the details of a rejected record only, with the same object that came in as
   * `item`. It is optional, so a parent that offers no editing can leave it out.
   */
  onEditRecord?: (record: RechargeRecord) => void
}

/** A bank transfer for gold. Tapping it shows the details. */
export function RechargeItem({ item, onEditRecord }: RechargeItemProps) {
  // Each card has its own flag and starts folded, so several can be open at once. The details are
  // mounted only while it is true.
  const [expanded, setExpanded] = useState(false)
  // The default covers an undefined `code`, so the text and the copy action get a string in that
  // case. It does not replace null.
  const { code = '', reviewedTime, rechargeTime } = item
  // The summary shows `reviewedTime` and falls back to `rechargeTime` if that is missing or empty,
  // so the time on a card changes once the record has been reviewed. The separate row for the
  // review time uses the same test and is left out until then. A rejected record that has been
  // reviewed shows both that row and the reason.
  return (
    <Card style={styles.card}>
      <Press still aria-expanded={expanded} onPress={() => setExpanded(!expanded)} style={styles.head}>
        <View style={styles.state}>
          <Txt style={type.strong}>{stateText(item)}</Txt>
          <Txt style={styles.soft}>{reviewedTime || rechargeTime}</Txt>
        </View>
        <Txt style={styles.soft}>({item.rmb}¥)</Txt>
        <Txt style={type.subtitle}>
          {item.denomination}
          {item.currencyChar}
        </Txt>
        <Picture
          source={loadImage('arrowDown')}
          tint={colors.textFaint}
          fit="contain"
          style={[styles.arrow, expanded && styles.up]}
        />
      </Press>
      {expanded ? (
        <View style={styles.body}>
          <Fact icon="rechargeNum" name="goldRecharge.transactionId">
            <Press onPress={() => void copyText(code, 'goldRecharge.copySuccessMessage')}>
              <Txt style={styles.value}>
                {code} | <Txt style={styles.link}>{$t('actions.copyLink')}</Txt>
              </Txt>
            </Press>
          </Fact>
          <Fact icon="rechargeBank" name="goldRecharge.rechargeBank">
            <Txt style={styles.value}>
              {item.userBankingInstitutionName}({item.userBankAccount})
            </Txt>
          </Fact>
          {reviewedTime ? (
            <Fact icon="rechargeTime" name="goldRecharge.arrivalTime">
              <Txt style={styles.value}>{reviewedTime}</Txt>
            </Fact>
          ) : null}
          {isRejected(item) ? (
            <View style={styles.refusal}>
              <Txt style={styles.reason}>
                {`${$t('goldRecharge.failureReason')}: ${backendText(item.reason)}`}
              </Txt>
              <Press onPress={() => onEditRecord?.(item)} style={styles.again}>
                <Txt style={styles.link}>{$t('goldRecharge.resubmit')}</Txt>
              </Press>
            </View>
          ) : null}
        </View>
      ) : null}
    </Card>
  )
}

/**
 * One line of the details: icon and caption keep their width on the left, and the children take
 * the rest, aligned to the right. `name` is a translation key and `icon` an image key, not text or
 * a path.
 */
const Fact = ({ icon, name, children }: { icon: string; name: string; children: React.ReactNode }) => (
  <View style={styles.fact}>
    <Picture source={loadImage(icon)} fit="contain" style={styles.icon} />
    <Txt style={styles.soft}>{$t(name)}</Txt>
    <View style={styles.end}>{children}</View>
  </View>
)

/**
 * `minWidth: 0` on `reason` lets a long explanation shrink and wrap, where it could otherwise push
 * the resubmit button out of the row on the web. `up` turns the downward arrow by 180 degrees
 * while the card is open. The dividing line is the top border of `body`, so it disappears along
 * with the details.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: space.m, marginBottom: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: touchTarget },
  state: { flex: 1 },
  soft: { ...type.caption, color: colors.textSoft },
  arrow: { width: tpx(14), height: tpx(14) },
  up: { transform: [{ rotate: '180deg' }] },
  body: { gap: space.m, paddingVertical: space.m, borderTopWidth: 1, borderTopColor: colors.line },
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  icon: { width: tpx(16), height: tpx(16) },
  end: { flex: 1, alignItems: 'flex-end' },
  value: { ...type.caption, textAlign: 'right' },
  link: { ...type.caption, fontWeight: '600', color: colors.accent },
  refusal: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingLeft: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.dangerSoft,
  },
  reason: { ...type.caption, flex: 1, minWidth: 0, paddingVertical: space.s, color: colors.danger },
  again: { minHeight: touchTarget, justifyContent: 'center', paddingHorizontal: space.m },
})
