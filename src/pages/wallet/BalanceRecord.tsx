/*
 * Lists the changes of the member's balance, loaded in pages of 20. The list state goes to
 * `MonthlyFlows`, which groups the loaded changes by month and calls back `renderFlow` for each
 * change. `Flow` then derives the kind of the change from its remark through `flowKind`, and takes
 * the label and colours of the card from `kinds`.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { CopyButton } from '@/components/CopyButton'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { useList } from '@/components/lists/useList'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { BalanceFlow } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useShopSettings } from '@/store/hooks'
import { useShortCurrency } from '@/utils/currency'

import { balanceText, flowKind } from './balanceFlow'
import { FlowCard, MonthlyFlows } from './MonthlyFlows'

/**
 * The keys are the values of `FlowKind`, since `Flow` indexes this table with the result of
 * `flowKind`. A new kind needs an entry here too.
 */
const kinds = {
  pay: { key: 'actions.pay', color: colors.accent, background: colors.accentSoft },
  recharge: { key: 'actions.recharge', color: colors.success, background: colors.successSoft },
  change: { key: 'text.change', color: colors.textSoft, background: colors.field },
}

/** Changes of the balance, by month. */
export default function BalanceRecord() {
  const { bottom } = useSafeAreaInsets()
  const list = useList<BalanceFlow>({ pageSize: 20, fetchData: pageFetcher(mainApi.getFlowDailyHistory) })
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('wallets.balanceRecord')} />
      <MonthlyFlows
        list={list}
        contentContainerStyle={{ paddingBottom: bottom + space.xl }}
        renderFlow={(flow) => <Flow flow={flow} />}
      />
    </View>
  )
}

function Flow({ flow }: { flow: BalanceFlow }) {
  const { nowCurrencySymbol } = useShortCurrency()
  // If the shop hides the symbol, or none is known, `balanceText` gets an empty one and leaves out
  // the brackets after the balance.
  const isSymbolHidden = useShopSettings()?.isHiddenCurrencySymbol
  const kind = kinds[flowKind(flow)]
  // Used only for the sign and the colour; the text shows the amount as delivered. "12.50" becomes
  // "+12.50" in the price colour, while "-5" already has its sign and gets the text colour. A
  // missing amount gives NaN, for which both comparisons are false, so it appears as 0 without a
  // sign.
  const change = Number(flow.changeFundBalanceAmount)
  return (
    <FlowCard kind={$t(kind.key)} color={kind.color} background={kind.background}>
      <View style={styles.head}>
        <Txt style={styles.title}>{getTransfersTextByKey(flow.orderDetailRemark)}</Txt>
        <Txt style={[type.title, { color: change < 0 ? colors.text : colors.price }]}>
          {change > 0 ? '+' : ''}
          {flow.changeFundBalanceAmount ?? 0}
        </Txt>
      </View>
      <View style={styles.line}>
        <Txt style={styles.soft}>{flow.changeTime}</Txt>
        <Txt style={[styles.soft, styles.after]}>
          {balanceText(flow, isSymbolHidden ? '' : (nowCurrencySymbol ?? ''))}
        </Txt>
      </View>
      <View style={styles.codes}>
        <Code label={$t('orderDetail.orderNumber')} code={flow.orderCode} />
        <Code label={$t('orderDetail.payOrderNumber')} code={flow.payOrderCode} />
      </View>
    </FlowCard>
  )
}

/**
 * A missing or empty code shows "-" and gets no copy button, as there is nothing to copy.
 */
function Code({ label, code }: { label: string; code?: string }) {
  return (
    <LabelRow
      label={label}
      style={styles.code}
      after={code ? <CopyButton text={code} of={label} doneKey="text.copySuccess" /> : null}
    >
      {code || '-'}
    </LabelRow>
  )
}

/**
 * `title` takes the width that the amount leaves, and `minWidth: 0` lets a long remark wrap
 * instead of pushing the amount out of the card.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  title: { ...type.strong, flex: 1, minWidth: 0 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
  soft: { ...type.caption, color: colors.textSoft },
  after: { flexShrink: 1, textAlign: 'right' },
  codes: {
    marginTop: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.page,
  },
  code: { paddingVertical: space.xs },
})
