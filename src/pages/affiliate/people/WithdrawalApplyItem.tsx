/*
 * Renders one withdrawal as a card: the target account on the left, the status and amount on the
 * right. Status and type are first turned into numbers, and these choose the labels, the badge,
 * the time and whether the fee is shown. Values without a known meaning leave their label empty
 * instead of failing.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Card } from '@/components/rows/Card'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { WithdrawalApplyRecord } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'

// Labels by `auditState`: pending, approved, rejected, paid out.
const states = ['withdrawalWait', 'withdrawalSuccess', 'withdrawalError', 'withdrawalEnd']
/**
 * The keys of the array are 0 to 3, and the gap skips 2, so waiting is 0, approved 1 and paidOut
 * 3. The constants follow positions in the list above: inserting or moving a label changes what
 * they match.
 */
const [waiting, approved, , paidOut] = states.keys()
const [bankCard, alipay, balance] = [0, 1, 2]

/** A withdrawal, with account, amount and status. */
export function WithdrawalApplyItem({ item }: { item: WithdrawalApplyRecord }) {
  const { nowCurrencySymbol = '' } = useCurrency()
  // A missing state becomes -1, not 0, since 0 would show it as pending. No label has the index
  // -1, so the status stays blank.
  const auditState = Number(item.auditState ?? -1)
  const extractType = Number(item.extractType ?? -1)
  // Decides both whether the fee and the real amount appear and whether the status gets the darker
  // colour.
  const isAgreed = auditState === approved || auditState === paidOut
  const state = states[auditState]
  // Type 0 gives the bank card label and 2 the balance label. Type 1 gives undefined on purpose,
  // as Alipay is shown by its badge; so does an unknown type, which gets neither.
  const kind = { [bankCard]: 'common.bankCard', [balance]: 'common.balance' }[extractType]
  // A pending withdrawal shows when it was applied for, any other state its audit time. The amount
  // has two decimals after a minus sign: 12.5 becomes "12.50", a missing amount "0.00".
  return (
    <Card style={styles.card}>
      <Picture source={loadImage('purse')} fit="contain" style={styles.icon} />
      <View style={styles.facts}>
        <View style={styles.account}>
          <Txt style={type.body}>
            提现账户:<Txt style={styles.name}>{item.userAlipayName}</Txt>
            {kind ? `(${$t(kind)})` : ''}
          </Txt>
          {extractType === alipay ? (
            <Picture source={loadImage('alipayIcon')} fit="contain" label="Alipay" style={styles.badge} />
          ) : null}
        </View>
        <Txt style={styles.soft}>{item.orderCode}</Txt>
        {item.auditComment ? <Txt style={styles.soft}>{getTransfersTextByKey(item.auditComment)}</Txt> : null}
        {isAgreed ? (
          <Txt style={styles.fee}>
            提现手续费金额:{item.extractServiceFeeAmount || 0}, 提现实际金额:{item.extractRealAmount || 0}
          </Txt>
        ) : null}
        <Txt style={styles.soft}>{auditState === waiting ? item.extractApplyTime : item.auditTime}</Txt>
      </View>
      <View style={styles.result}>
        <Txt style={[styles.state, isAgreed && styles.agreed]}>{state ? $t(`wallets.${state}`) : ''}</Txt>
        <Txt style={styles.amount}>
          - {nowCurrencySymbol}
          {Number(item.extractAmount || 0).toFixed(2)}
        </Txt>
      </View>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: space.m,
    marginHorizontal: space.m,
    marginTop: space.m,
    paddingVertical: space.l,
  },
  icon: { width: tpx(28), height: tpx(28) },
  facts: { flex: 1, gap: tpx(2) },
  account: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  name: { ...type.body, fontWeight: '500' },
  badge: { width: tpx(16), height: tpx(16) },
  soft: { ...type.caption, color: colors.textSoft },
  fee: { ...type.caption, fontSize: tpx(11), color: colors.textSoft },
  result: { maxWidth: '36%', alignItems: 'flex-end', gap: space.s },
  state: { ...type.caption, color: colors.textFaint, textAlign: 'right' },
  agreed: { color: colors.text },
  amount: { ...type.strong, color: colors.price },
})
