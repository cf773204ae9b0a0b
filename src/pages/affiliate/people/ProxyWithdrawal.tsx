/*
 * Lets an agent withdraw commission by one of two methods. The typed amount is parsed on
 * submitting and goes to `withdrawCommission` together with the method and a check for the Alipay
 * account. The result decides what is shown and whether the input is cleared, and the balance is
 * then reloaded. The account sheet opens from the link in the methods card or when the check finds
 * no account; saving there reloads the same record, from which the check reads the account. A shop
 * setting can hide what the screen says about Alipay.
 */
import { useRef, useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { parseAmount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { BottomInset } from '@/components/BottomInset'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { AmountField } from '@/pages/wallet/AmountField'
import { mainApi } from '@/services/mainApi'
import { getTransfersTextByKey } from '@/services/translation'
import { withShopLoaded } from '@/store/shopRecord'
import { useShopSettings } from '@/store/hooks'
import { useCurrency } from '@/utils/currency'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { cleanAmount, unknownText } from '../income/figures'
import { ProxyAliAccountPopup } from './ProxyAliAccountPopup'
import { withdrawCommission, type WithdrawalMethod } from './withdrawal'

/**
 * `value` is what `withdrawCommission` receives. The list below keeps '0' in every shop and drops
 * '1' if the shop hides Alipay.
 */
const methods: { value: WithdrawalMethod; icon: string; name: string }[] = [
  { value: '0', icon: 'balanceFilled', name: 'proxy.transferToBalance' },
  { value: '1', icon: 'alipayIcon', name: 'proxy.transferToAlipay' },
]
const showMessage = (text: string) => showAlert('', text)

/** Withdraws an agent's commission to the balance, or to Alipay after the shop's approval. */
export default function ProxyWithdrawal() {
  const accountSheet = useRef<PopupHandle>(null)
  // Starts with the balance, the one method that is offered in every shop and needs no account.
  const [method, setMethod] = useState<WithdrawalMethod>('0')
  // Kept as text, cleaned on each change, so that the field can hold unfinished input; it becomes
  // an amount in `withdraw`.
  const [amount, setAmount] = useState('')
  const [busy, run] = useBusy()
  // While this record is missing or marked as outdated, the card shows `unknownText` instead of an
  // amount. The submit button only needs the record to exist.
  const fund = useLoad((options) =>
    withShopLoaded(() => mainApi.queryByCollectionUserId({ param: {} }, options)),
  )
  // The default keeps "undefined" out of the text: without a symbol, a commission of 12.5 reads
  // "12.5".
  const { nowCurrencySymbol = '' } = useCurrency()
  // False while there are no shop settings, so Alipay is shown until a setting hides it.
  const hidesAlipay = Boolean(useShopSettings()?.hideProxyAliWithdrawal)

  const openRecords = () => navigationService.navigate('ProxyWithdrawalApplyRecord')

  // Passed to `withdrawCommission` as a callback; it resolves to whether the withdrawal may go on
  // with the chosen method.
  const requireAccount = async () => {
    // The balance needs no account, so this check matters for Alipay only.
    if (method === '0' || fund.data?.userAlipayAccount) return true
    showMessage($t('common.formCheck.pleaseCompletelipayInformation'))
    accountSheet.current?.open()
    // The withdrawal ends here and isn't resumed by saving an account. The member presses the
    // button again, with the amount still in the field.
    return false
  }
  const withdraw = async () => {
    const typed = parseAmount(amount)
    // Stops before any request, and leaves the text in place for correction.
    if (!typed) return showMessage($t('common.formCheck.pleaseEnterOrSelectCorrectAmount'))
    const result = await withdrawCommission(typed, method, requireAccount)
    // Without a result there is nothing to report: the amount stays and the balance isn't
    // reloaded.
    if (!result) return
    showSubmitResult(result, { titleKey: '', errorKey: 'common.messages.submitFail', openRecords })
    // Other outcomes keep the amount, so the member can try again without retyping it.
    if (result.outcome === 'added') {
      setAmount('')
      // The reply may be absent, and its text may be in either field. With an empty `msg` and a
      // `message` of "X", the translation of "X" is shown; if that is empty too, the general
      // success text follows.
      const { msg, message } = result.reply ?? {}
      showMessage(getTransfersTextByKey(msg || message) || $t('common.messages.submitSuccess'))
    }
    // Runs after every result, not just a successful one. It is awaited inside `run`, so the task
    // lasts until the balance has been reloaded.
    await fund.reloadChanged()
  }

  // Hiding Alipay takes three parts off the screen: the link to the account, the second method and
  // the second instruction.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('proxy.proxyWithdrawal')} />
      <FormScroll busy={busy} contentContainerStyle={styles.content}>
        <Card style={styles.card}>
          <Title icon="bankGold" text={$t('proxy.proxyBalance')}>
            <Link text={$t('proxy.withdrawalDetails')} onPress={openRecords} />
          </Title>
          <Txt style={styles.commission}>
            {fund.data && !fund.isOutdated ? `${nowCurrencySymbol}${fund.data.commission || 0}` : unknownText}
          </Txt>
          {fund.failed ? <LoadStatus error={fund.error} onRetry={() => void fund.reload()} /> : null}
        </Card>

        <Card style={styles.card}>
          <Title icon="bankNum" text={$t('proxy.withdrawalMethod')}>
            {hidesAlipay ? null : (
              <Link text={$t('proxy.setAlipay')} onPress={() => accountSheet.current?.open()} />
            )}
          </Title>
          <View role="radiogroup" style={styles.methods}>
            {methods
              .filter(({ value }) => value === '0' || !hidesAlipay)
              .map(({ value, icon, name }) => (
                <Press
                  key={value}
                  role="radio"
                  aria-checked={method === value}
                  onPress={() => setMethod(value)}
                  style={[styles.method, method === value && styles.chosen]}
                >
                  <Picture source={loadImage(icon)} fit="contain" style={styles.wayIcon} />
                  <Txt style={styles.wayName}>{$t(name)}</Txt>
                  <CheckCircle isSelected={method === value} size={18} />
                </Press>
              ))}
          </View>
        </Card>

        <Card style={styles.card}>
          <Title icon="bankGold" text={$t('proxy.enterWithdrawalAmount')} />
          <AmountField
            symbol={nowCurrencySymbol}
            value={amount}
            onChangeText={(text) => setAmount(cleanAmount(text))}
            label={$t('proxy.enterWithdrawalAmount')}
            placeholder="0"
          />
          <PrimaryButton
            text={$t('proxy.withdrawNow')}
            busy={busy}
            disabled={!fund.data}
            onPress={() => void run(withdraw)}
          />
        </Card>

        <Card style={styles.card}>
          <Title icon="info" text={$t('proxy.withdrawalInstructions')} />
          <Txt style={styles.soft}>
            1.{$t('clause.proxyBalanceWithdrawalTransferToBalanceTip')}
            {hidesAlipay ? '' : `\n2.${$t('clause.proxyBalanceWithdrawalAlipayAuditTip')}`}
          </Txt>
        </Card>
        <BottomInset />
      </FormScroll>
      <ProxyAliAccountPopup ref={accountSheet} onSetAliAccountSuccess={() => void fund.reloadChanged()} />
    </View>
  )
}

/**
 * The text takes the remaining width, which pushes `children`, such as a link, to the right edge.
 */
const Title = ({ icon, text, children }: { icon: string; text: string; children?: ReactNode }) => (
  <View style={styles.title}>
    <Picture source={loadImage(icon)} fit="contain" tint={colors.accent} style={styles.icon} />
    <Txt role="heading" style={styles.titleText}>
      {text}
    </Txt>
    {children}
  </View>
)

const Link = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Press small onPress={onPress} style={styles.link}>
    <Txt style={styles.soft}>{text}</Txt>
    <Chevron size={12} />
  </Press>
)

/**
 * `method` always has a border and `chosen` changes only its colour, so selecting a method doesn't
 * move the rows.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xxl },
  card: { paddingVertical: space.l, gap: space.m },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  titleText: { ...type.strong, flex: 1 },
  icon: { width: tpx(18), height: tpx(18) },
  link: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  soft: { ...type.caption, color: colors.textSoft },
  commission: { ...type.figure, fontSize: tpx(32), lineHeight: tpx(42) },
  methods: { gap: space.s },
  method: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
  },
  chosen: { borderColor: colors.accent },
  wayIcon: { width: tpx(24), height: tpx(24) },
  wayName: { ...type.body, flex: 1 },
})
