/*
 * Shows the gold balance and leads to the ways of changing it: conversion in both directions, and
 * an offline payment in two steps. The screen owns the gold record, the rates and the chosen
 * currency pair, and passes them to the sheets, so that they work with the same data. For an
 * offline payment, `OfflinePayModal` reports the amounts, the screen checks that the record is
 * loaded and has a bank account, and only then opens `OfflineRechargeDialog` with them. The record
 * is reloaded when the member returns to the screen.
 */
import { useRef, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { effectiveCurrency } from '@/base/currencyMath'
import type { Amount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { useOnRefocus } from '@/components/useOnRefocus'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { RateConfig } from '@/services/mallApi/types'
import { useCurrencyRate } from '@/utils/currency'
import { showError } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { CollectionToGoldModal, GoldToCollectionModal } from './ConversionModal'
import { OfflinePayModal } from './OfflinePayModal'
import { OfflineRechargeDialog } from './OfflineRechargeDialog'
import { useGoldFund } from './useGoldFund'

/** The gold balance, with buttons to top it up and to convert it. */
export default function GoldRecharge() {
  // The single gold record of this screen. Both conversion sheets get the whole loader, so that a
  // reload after a conversion also updates the figure shown here.
  const gold = useGoldFund()
  // Treats an outdated record as missing, so that neither the balance nor the bank account is used
  // after it may have changed.
  const fund = gold.isOutdated ? undefined : gold.data
  // Asks for a page large enough to get the rates in one request, since no further page is loaded
  // here.
  const rates = useLoad(() => mallApi.queryAllRateConfListByPage({ param: { pageNo: 0, pageSize: 10000 } }))
  // Only pairs that start from TWD are offered. The list is empty until the rates have loaded.
  const pairs = (rates.data?.dataList ?? []).filter(({ fromCurrencyCode }) => fromCurrencyCode === 'TWD')
  const [selected, setSelected] = useState<RateConfig>()
  // The first pair applies until the member picks one; after that the pick wins, even if the rates
  // are loaded again. Stays `undefined` if there is no pair at all, and then the dialog isn't
  // rendered.
  const pair = selected ?? pairs[0]
  // The amounts from the first step, kept here because the sheet that collects them closes before
  // the dialog shows them.
  const [transfer, setTransfer] = useState({ money: 0, transferMoney: 0 })
  const toGold = useRef<PopupHandle>(null)
  const toBalance = useRef<PopupHandle>(null)
  const offlinePay = useRef<PopupHandle>(null)
  const dialog = useRef<PopupHandle>(null)
  // The member may have added a bank card or paid on another screen.
  useOnRefocus(() => void gold.reload())

  const openClientMenu = () => navigationService.navigate('ClientPage')
  // Used by the sheet and by the alert about a missing bank account. It closes the sheet before
  // leaving and marks the record as outdated, so that the old bank details aren't used on return;
  // the reload on refocus brings the new ones.
  const goToSetBankCard = () => {
    offlinePay.current?.close()
    gold.markOutdated()
    navigationService.navigate('SetBankCard')
  }
  // Second step of the offline payment. Each early return leaves the sheet open with what the
  // member has entered, so that they can press the button again.
  const onOfflinePayNextStep = (money: number, transferMoney: number) => {
    // Without a current record it is unknown whether there is a bank account. The member sees an
    // error only if loading has failed; if it is still under way or the record is outdated, the
    // reload happens without a message.
    if (!fund) {
      if (gold.failed) showError(gold.error, 'common.messages.networkError')
      return void gold.reload()
    }
    // The dialog works with the member's bank account, so the step ends here without one.
    // Confirming the alert leads to the screen for adding it; cancelling returns to the sheet.
    if (!fund.userBankAccount) {
      return showAlert($t('goldRecharge.setBankCard'), $t('goldRecharge.completeBankInfo'), [
        { text: $t('actions.confirm'), onPress: goToSetBankCard },
        { text: $t('actions.cancel'), style: 'cancel' },
      ])
    }
    // Set before the dialog opens; the amounts reach it as props with the next render.
    setTransfer({ money, transferMoney })
    offlinePay.current?.close()
    // The dialog is mounted only while there is a pair and a current record. The record was
    // checked above; without a pair the ref is empty and the call does nothing.
    dialog.current?.open()
  }

  // The balance, its load status and the dialog all depend on `fund`, so they switch together when
  // the record becomes outdated. The retry button is offered only after a failure, not while the
  // record is merely outdated.
  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t('text.mallGoldRecharge')}
        rightText={$t('common.rechargeRecords')}
        onRightClick={() => navigationService.navigate('GoldRechargeList')}
      />
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.balance}>
          <Picture source={loadImage('goldRechargeBg')} style={StyleSheet.absoluteFill} />
          <Txt style={type.body}>{$t('goldRecharge.goldBalance')}(¥)</Txt>
          {fund ? (
            <View style={styles.figure}>
              <Txt style={styles.amount}>{fund.paymentAmount || 0}</Txt>
              <InDisplayCurrency amount={fund.paymentAmount} />
            </View>
          ) : (
            <LoadStatus
              loading={gold.loading}
              error={gold.error}
              onRetry={gold.failed ? gold.reload : undefined}
            />
          )}
          <View style={styles.ways}>
            <ActionLink
              icon="goldDetails"
              text={$t('goldRecharge.consumptionDetails')}
              onPress={() => navigationService.navigate('GoldDetailList')}
            />
            <ActionLink
              icon="goldOrder"
              text={$t('goldRecharge.orders')}
              onPress={() => navigationService.navigate('AllPlatformOrderList')}
            />
          </View>
        </View>

        <Card style={styles.methods}>
          <Txt role="heading" style={type.subtitle}>
            {$t('placeholder.pleaseSelectRechargePayType')}
          </Txt>
          <Method
            icon="wallet"
            text={$t('actions.collectionBalanceToGold')}
            onPress={() => toGold.current?.open()}
          />
          <Method icon="purse" text={$t('actions.offlinePay')} onPress={() => offlinePay.current?.open()} />
        </Card>
        <View style={styles.links}>
          <Link text={$t('actions.contactCustomerService')} onPress={openClientMenu} />
          <Link text={$t('goldRecharge.goldToCollectionBalance')} onPress={() => toBalance.current?.open()} />
        </View>
        <BottomInset />
      </ScrollView>

      <CollectionToGoldModal ref={toGold} gold={gold} />
      <GoldToCollectionModal ref={toBalance} gold={gold} />
      <OfflinePayModal
        ref={offlinePay}
        rates={rates}
        selectCurrency={pair}
        selectCalculateList={pairs}
        fundInfo={fund}
        onCurrencyChange={setSelected}
        onNextStep={onOfflinePayNextStep}
        onSetBankCard={goToSetBankCard}
        onContactService={openClientMenu}
      />
      {pair && fund ? (
        <OfflineRechargeDialog ref={dialog} selectCurrency={pair} fundInfo={fund} {...transfer} />
      ) : null}
    </View>
  )
}

/** Shows an amount in the display currency, if its exchange rate is known. */
function InDisplayCurrency({ amount }: { amount: Amount }) {
  const { selectedCurrencyCode: code, currencyList, convertAmount } = useCurrencyRate()
  // The figure beside it is already in CNY, so repeating it would add nothing. If
  // `effectiveCurrency` falls back to another code, the converted amount wouldn't be in `code`,
  // and the label would be wrong.
  if (code === 'CNY' || effectiveCurrency(code, currencyList) !== code) return null
  return (
    <Txt style={styles.converted}>
      ≈{convertAmount(amount)}({code})
    </Txt>
  )
}

interface ActionLinkProps {
  icon: string
  text: string
  onPress: () => void
}

const ActionLink = ({ icon, text, onPress }: ActionLinkProps) => (
  <Press onPress={onPress} style={styles.way}>
    <Picture source={loadImage(icon)} fit="contain" style={styles.icon} />
    <Txt style={styles.wayText}>{text}</Txt>
  </Press>
)

/**
 * The circle is mere decoration without a selected state: a press opens the sheet of the method at
 * once, and no choice is kept.
 */
const Method = ({ icon, text, onPress }: ActionLinkProps) => (
  <Press onPress={onPress} style={styles.method}>
    <Picture source={loadImage(icon)} fit="contain" style={styles.icon} />
    <Txt style={styles.methodText}>{text}</Txt>
    <View style={styles.circle} />
  </Press>
)

const Link = ({ text, onPress }: Omit<ActionLinkProps, 'icon'>) => (
  <Press onPress={onPress} style={styles.link}>
    <Txt style={styles.linkText}>{text}</Txt>
  </Press>
)

/**
 * `marginTop: 'auto'` in `ways` pushes the two links to the bottom of the balance panel, whose
 * height is only a minimum and grows with its content. `overflow: 'hidden'` clips the background
 * picture to the rounded corners. The links and their texts may shrink, so that long translations
 * wrap instead of leaving the panel.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.m, gap: space.l, paddingBottom: space.xxl },
  balance: {
    minHeight: tpx(150),
    padding: space.l,
    gap: space.s,
    borderRadius: radius.l,
    overflow: 'hidden',
    backgroundColor: colors.surface,
  },
  figure: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: space.s },
  amount: { ...type.figure, fontSize: tpx(32), lineHeight: tpx(42) },
  converted: { ...type.caption, color: colors.textSoft },
  ways: { flexDirection: 'row', gap: space.s, marginTop: 'auto' },
  way: {
    flexGrow: 1,
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    minHeight: touchTarget,
    paddingHorizontal: space.s,
    borderRadius: radius.pill,
    backgroundColor: colors.surface,
  },
  wayText: { ...type.body, flexShrink: 1, textAlign: 'center' },
  methods: { gap: space.m, paddingVertical: space.l },
  method: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: tpx(52),
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  methodText: { ...type.body, flex: 1 },
  circle: {
    width: tpx(18),
    height: tpx(18),
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.placeholder,
  },
  icon: { width: tpx(24), height: tpx(24) },
  links: { flexDirection: 'row', justifyContent: 'space-between' },
  link: { minHeight: touchTarget, justifyContent: 'center' },
  linkText: { ...type.body, color: colors.accent },
})
