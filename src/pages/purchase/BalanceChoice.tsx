/*
 * Shows all balances inside a single payment option, with one radio button for the whole group
 * rather than one for each balance. The selection belongs to the parent: pressing the radio button
 * calls `onSelect`, which the frame receives too, and `selected` comes back as a prop. Each row
 * also has a link that opens the recharge path of its balance.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { MethodFrame } from '@/pages/payment/MethodRow'
import { useCurrency } from '@/utils/currency'
import { haveTokenToNav } from '@/utils/navigation'

import { useBalances } from './TbGlobalPayPanel'

/** The member's balances, as one of the payment methods. */
export function BalanceChoice({ selected, onSelect }: { selected: boolean; onSelect: () => void }) {
  // The balances are built for the current currency. Their `path` serves both as the target of the
  // recharge link and as the React key, so two balances must not share a path.
  const balances = useBalances(useCurrency())
  return (
    <MethodFrame selected={selected} onSelect={onSelect}>
      <View style={styles.rows}>
        {balances.map(({ icon, title, amount, path }) => (
          <View key={path} style={styles.row}>
            <Picture source={loadImage(icon)} fit="contain" style={styles.icon} />
            <View style={styles.text}>
              <Txt style={type.strong}>{title}</Txt>
              <Txt style={styles.amount}>{amount}</Txt>
            </View>
            <Press small role="link" onPress={() => haveTokenToNav(path)}>
              <Txt style={styles.recharge}>{$t('actions.recharge')}</Txt>
            </Press>
          </View>
        ))}
      </View>
      <Press small role="radio" label={$t('text.walletPay')} aria-checked={selected} onPress={onSelect}>
        <CheckCircle isSelected={selected} />
      </Press>
    </MethodFrame>
  )
}

const styles = StyleSheet.create({
  rows: { flex: 1, gap: space.m, paddingVertical: space.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  icon: { width: tpx(23), height: tpx(23) },
  text: { flex: 1 },
  amount: { ...type.caption, color: colors.textSoft },
  recharge: { ...type.caption, color: colors.accent },
})
