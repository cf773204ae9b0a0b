/*
 * Loads the balances that can pay for purchases and presents them with links to their top-up
 * screens. The hook does the loading and formatting and returns plain rows of icon, title, amount
 * and path, so that other screens can draw them in their own way; the panel is one such drawing.
 * The balances come from two services and are reloaded together, both when the screen regains
 * focus and when orders change.
 */
import { StyleSheet, View } from 'react-native'

import { formatDecimalToNumber, type Amount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { useOnRefocus } from '@/components/useOnRefocus'
import { loadImage } from '@/config/images'
import { appNativeConfig } from '@/config/site'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import { useAppSelector } from '@/store/hooks'
import { useCurrencyRate, useShortCurrency, type useCurrency } from '@/utils/currency'
import { haveTokenToNav } from '@/utils/navigation'

import { useOnOrdersChanged } from './payments'
import { rechargePath } from './purchaseActions'

/**
 * Also serves as the React key of its row, so it has to differ from `rechargePath`.
 */
const goldPath = '/pages/mall/recharge/gold'
/** Shown while a balance is unknown: 0 would mean that it is empty. */
const unknownBalance = '--'

/**
 * Turns an amount from a response into a finite number: '12.5' gives 12.5, while null, undefined
 * and text such as 'abc' give 0. Call it only once data has loaded, as an unknown balance must not
 * turn into 0.
 */
const readBalance = (balance: Amount) => {
  const value = Number(balance ?? 0)
  return Number.isFinite(value) ? value : 0
}

/**
 * Derived from the hook, so the type follows any change in what `useCurrency` returns.
 */
type ShopCurrency = ReturnType<typeof useCurrency>

/**
 * Loads the balance for shipping. Returns it as text in the shop's currency, and also converted to the member's
 * currency.
 */
function useShippingBalance({ nowCurrencyCode, nowCurrencySymbol }: ShopCurrency) {
  const { data, reload } = useLoad((options) => mainApi.queryByCollectionUserId({ param: {} }, options))
  const selectedCurrency = useAppSelector((state) => state.app.selectedCurrencyCode)
  const { convertCurrencyAmount, hasCurrencyRate } = useCurrencyRate()
  // `reload` is returned here too, so that a balance that couldn't be loaded can be requested
  // again.
  if (!data) return { text: unknownBalance, reload }
  const balance = readBalance(data.fundBalance)
  // There is nothing to convert if no currency is selected or it is the shop's own. With the
  // symbol ¥ the conversion is also left out, whichever currency is selected.
  const isForeign = nowCurrencySymbol !== '¥' && selectedCurrency && selectedCurrency !== nowCurrencyCode
  // Without a known rate the conversion is dropped rather than guessed: a balance of 20 with the
  // symbol $ then reads "20 $", with no "≈" part.
  const converted =
    isForeign && hasCurrencyRate(nowCurrencyCode, selectedCurrency)
      ? ` ≈ ${selectedCurrency}${convertCurrencyAmount(nowCurrencyCode, selectedCurrency, balance)}`
      : ''
  return { text: `${balance} ${nowCurrencySymbol ?? ''}${converted}`, reload }
}

/** The balances from which purchases are paid, each with the path of its top-up screen. */
export function useBalances(currency: ShopCurrency) {
  const shipping = useShippingBalance(currency)
  // Requested even where the gold row is hidden below, because a hook can't be skipped by a
  // condition.
  const gold = useLoad((options) => mallApi.queryByUserId({ param: {} }, options))
  // The two requests run side by side, and neither waits for the other.
  const reload = () => {
    void shipping.reload()
    void gold.reload()
  }
  // Reloads the balances: the member may have topped them up on another screen.
  useOnRefocus(reload)
  // Paying an order may draw on these balances, so the amounts shown could be out of date after a
  // change.
  useOnOrdersChanged(reload)

  const balance = {
    icon: 'balanceFilled',
    title: $t('text.collectionBalance'),
    amount: shipping.text,
    path: rechargePath,
  }
  // Returns after all the hooks have run, which keeps their order the same on each render.
  if (appNativeConfig.hideGoldRecharge) return [balance]
  // This amount is shown in ¥ and, unlike the shipping balance, is not converted.
  const goldAmount = gold.data
    ? `${formatDecimalToNumber(readBalance(gold.data.paymentAmount))}¥`
    : unknownBalance
  return [
    balance,
    { icon: 'goldFilled', title: $t('text.shoppingGoldBalance'), amount: goldAmount, path: goldPath },
  ]
}

/** The balances from which a purchase is paid, for screens without other payment methods. */
export function TbGlobalPayPanel() {
  // The tick beside the rows is fixed: it marks the balances as the way to pay and can't be
  // switched off.
  const balances = useBalances(useShortCurrency())
  return (
    <Card style={styles.card}>
      <View style={styles.rows}>
        {balances.map((balance) => (
          <BalanceRow key={balance.path} {...balance} />
        ))}
      </View>
      <Picture source={loadImage('cycleChecked')} tint={colors.accent} fit="contain" style={styles.tick} />
    </Card>
  )
}

interface BalanceRowProps {
  icon: string
  title: string
  amount: string
  path: string
}

/**
 * The whole row is the button, and pressing it opens the top-up screen of that balance. Title and
 * amount are each held to one line, so a long converted amount is cut off instead of making the
 * row taller.
 */
function BalanceRow({ icon, title, amount, path }: BalanceRowProps) {
  return (
    <Press still onPress={() => haveTokenToNav(path)} style={styles.row}>
      <Picture source={loadImage(icon)} fit="contain" style={styles.icon} />
      <View style={styles.text}>
        <Txt numberOfLines={1} style={type.body}>
          {title}
        </Txt>
        <Txt numberOfLines={1} style={styles.amount}>
          {amount}
        </Txt>
      </View>
      <Txt style={styles.recharge}>{$t('actions.recharge')}</Txt>
      <Chevron size={10} />
    </Press>
  )
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  rows: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: tpx(56) },
  icon: { width: tpx(24), height: tpx(24) },
  text: { flex: 1 },
  amount: { ...type.caption, color: colors.textFaint },
  recharge: { ...type.caption, color: colors.accent },
  tick: { width: tpx(20), height: tpx(20) },
})
