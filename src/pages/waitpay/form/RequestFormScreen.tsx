/*
 * Lets a member enter an item to be bought, choose a marketplace and a warehouse, and submit the
 * request. The values live in the object from `createRequestForm`: inputs call its methods, and
 * the screen renders its latest snapshot through `useSyncExternalStore`. On opening, the prefill
 * is removed and the member's funds are loaded, which are refreshed on each return to the screen.
 * The funds decide whether the footer submits the form or links to the top-up. After a submit,
 * `showRequestResult` receives the two ways to leave.
 */
import { useEffect, useRef, useState, useSyncExternalStore, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { formatDecimal, parseAmount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { previewImages } from '@/components/preview/previewImages'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useOnRefocus } from '@/components/useOnRefocus'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from '@/components/warehouse/WarehouseSelectPopup'
import { parseImageUrl } from '@/components/webview/webViewMessage'
import { $t } from '@/i18n/language'
import { useCurrency, useCurrencyRate } from '@/utils/currency'
import { saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'
import { StackActions } from '@/utils/stackActions'

import { FormField, FormLine, ShipToLine } from './FormField'
import { sumOfFunds } from './funds'
import type { BuyDirectlyOffer } from './findGoodsByLink'
import { PlatformLine } from './PlatformLine'
import { createRequestForm, maxParametersLength, type RequestForm, type RequestFormKind } from './requestForm'
import { showRequestResult } from './saveRequest'

interface RequestFormScreenProps extends ScreenProps<'ManualWaitPaySubmit'> {
  /**
   * Read once, when the form is created. A different value in a later render has no effect.
   */
  kind: RequestFormKind
  /**
   * If true, `PlatformLine` gets no `onChoose` and shows the marketplace without a picker.
   */
  isPlatformFixed?: boolean
  /** Route parameters of the request list, which opens after a submit. */
  listParams?: { platformType: string }
  /** Renders an element above the fields of the form. The element can fill them through `form`. */
  renderImport?: (form: RequestForm) => ReactNode
}

/** Form for a purchase request, in which members ask the service to buy an item for them. */
export function RequestFormScreen({
  navigation,
  route,
  kind,
  isPlatformFixed,
  listParams,
  renderImport,
}: RequestFormScreenProps) {
  // The initializer runs for the first render only, so the form and its input survive later
  // renders, even if the route parameters change.
  const [form] = useState(() => createRequestForm(kind, route.params))
  // `subscribe` and `get` are passed without their object, so they must work without `this`. `get`
  // has to return the same snapshot until something changes, or React would render again and
  // again.
  const { fields, platform, offer, warehouse, funds, isBusy } = useSyncExternalStore(form.subscribe, form.get)
  const warehouses = useRef<WarehouseSelectHandle>(null)
  const isScreenActive = useScreenActiveCheck()
  // These calls have side effects, so they wait until the form has been created and rendered.
  useEffect(() => {
    form.removePrefill()
    void form.refreshFunds()
  }, [form])
  // The member may have topped up on another screen.
  useOnRefocus(() => void form.refreshFunds())

  // The member may leave the screen while the request is being sent or the result is shown. Both
  // callbacks therefore ask `isScreenActive` at the moment they are called, and they remove the
  // prefill in either case.
  async function submit() {
    const result = await form.submit()
    // Without a result there is nothing to report, and the member stays on the form with their
    // input.
    if (!result) return
    showRequestResult(result, {
      back() {
        form.removePrefill()
        if (isScreenActive()) saveGetback(navigation)
      },
      // If the form is still in front, the list replaces it, so going back doesn't lead to a form
      // that was already submitted. Otherwise another screen is in front and must not be replaced,
      // so the list is opened by ordinary navigation.
      openList() {
        form.removePrefill()
        if (isScreenActive()) navigation.dispatch(StackActions.replace('AllPlatformOrderList', listParams))
        else navigationService.navigate('AllPlatformOrderList', listParams)
      },
    })
  }
  // Without a usable picture, the whole image row is left out.
  const picture = parseImageUrl(fields.itemPic)
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('waitPay.applyPurchase')} />
      <FormScroll busy={isBusy} contentContainerStyle={styles.content}>
        <Card>
          {renderImport?.(form)}
          <PlatformLine code={platform} onChoose={isPlatformFixed ? undefined : form.choosePlatform} />
          <FormField
            multiline
            label={$t('waitPay.goodsLink')}
            value={fields.itemLink}
            autoCapitalize="none"
            autoCorrect={false}
            onChangeText={(itemLink) => form.change({ itemLink })}
            onBlur={() => void form.recogniseLink()}
          />
          {picture ? (
            <FormLine label={$t('waitPay.goodsImage')}>
              <Press
                label={$t('waitPay.goodsImage')}
                onPress={() => previewImages([picture], 0)}
                style={styles.picture}
              >
                <Picture source={picture} fit="contain" style={StyleSheet.absoluteFill} />
              </Press>
            </FormLine>
          ) : null}
          {offer ? <OfferNote offer={offer} /> : null}
          <FormField
            label={$t('waitPay.goodsPrice')}
            unit="¥"
            keyboardType="decimal-pad"
            value={fields.price}
            onChangeText={(price) => form.change({ price })}
          />
          <FormField
            multiline
            label={$t('waitPay.purchaseParameters')}
            placeholder={$t('waitPay.purchaseParametersPlaceholder')}
            maxLength={maxParametersLength}
            minLines={2}
            value={fields.waitPayPicLink}
            onChangeText={(waitPayPicLink) => form.change({ waitPayPicLink })}
          />
          <FormField
            multiline
            label={$t('waitPay.goodsTitle')}
            value={fields.title}
            onChangeText={(title) => form.change({ title })}
          />
          <ShipToLine warehouse={warehouse} onPress={() => warehouses.current?.open()} />
          <FormField
            multiline
            label={$t('common.remark')}
            value={fields.remark}
            onChangeText={(remark) => form.change({ remark })}
          />
        </Card>
        <View style={styles.help}>
          <Txt style={styles.hint}>{$t('waitPay.howToGetParameters')}</Txt>
          <Press
            small
            onPress={() => navigationService.navigate('ActiveDetailPage', { url: 'no-pay-guide' })}
          >
            <Txt style={styles.link}>{$t('common.viewTutorial')}</Txt>
          </Press>
        </View>
      </FormScroll>
      <StickyFooter>
        <SubmitButton price={fields.price} funds={funds} busy={isBusy} onPress={() => void submit()} />
      </StickyFooter>
      <WarehouseSelectPopup
        ref={warehouses}
        onSelect={form.chooseWarehouse}
        onDataLoaded={([first]) => {
          // Suggests the first warehouse, but never overrides a choice. The check asks the form
          // for its current state, because the `warehouse` of this render may be outdated by the
          // time the data arrives. An empty list leaves `first` undefined, and nothing is chosen.
          if (first && !form.get().warehouse) form.chooseWarehouse(first)
        }}
      />
    </View>
  )
}

/** Shown if the shop sells the requested goods itself. Links to these goods. */
function OfferNote({ offer: { type: kind, id } }: { offer: BuyDirectlyOffer }) {
  // The detail page depends on the type of the offer. The page for "tb" gets the id under two
  // names, the other page only as `itemId`.
  const open = () =>
    kind === 'tb'
      ? navigationService.navigate('TbGlobalGoodsDetail', { id, itemId: id, tbGlobal: true })
      : navigationService.navigate('AlibabaGoodsDetail', { itemId: id })
  // Both are translation keys. The choice has to match the one in `open`, so that the text names
  // the marketplace to which the link leads.
  const text =
    kind === 'tb' ? 'waitPay.findTaobaoGoodsPleaseBuyDirectly' : 'waitPay.find1688GoodsPleaseBuyDirectly'
  return (
    <View style={styles.offer}>
      <Txt style={styles.offerText}>{$t(text)}</Txt>
      <Press small onPress={open}>
        <Txt style={styles.link}>{$t('waitPay.buyDirectly')}</Txt>
      </Press>
    </View>
  )
}

interface SubmitButtonProps {
  price: string
  /**
   * Either amount may be missing. `sumOfFunds` reports through `isComplete` whether its sum can be
   * relied on.
   */
  funds: { gold?: number; balance?: number }
  busy: boolean
  onPress: () => void
}

/** Submits the form. Links to the top-up instead if the member is known to have too little money. */
function SubmitButton({ price, funds, busy, onPress }: SubmitButtonProps) {
  const { nowCurrencyCode } = useCurrency()
  const { sum, isComplete } = sumOfFunds(funds, nowCurrencyCode, useCurrencyRate())
  // The top-up link appears only if the form is idle, the sum is complete and the price is higher.
  // With a sum of 80, a price of 80 can be submitted, and a price of 100 leads to the top-up. A
  // price that can't be parsed counts as 0, so an empty field doesn't ask for money. `busy` comes
  // first, so that the button doesn't turn into a link during a submit.
  if (busy || !isComplete || sum >= (parseAmount(price) ?? 0)) {
    return <PrimaryButton text={$t('actions.submit')} busy={busy} onPress={onPress} style={styles.submit} />
  }
  // The link takes the place of the button, so the form can't be submitted from the footer until
  // the funds suffice or the price is lowered. Funds are refreshed when the member returns from
  // the top-up.
  const reason = $t('waitPay.shoppingGoldBalanceInsufficientPleaseRecharge')
  return (
    <Press
      onPress={() => navigationService.navigate('GoldRecharge')}
      style={[styles.submit, styles.recharge]}
    >
      <Txt style={styles.rechargeText}>{`${reason}, ${$t('common.balance')}: ${formatDecimal(sum)}¥`}</Txt>
    </Press>
  )
}

/**
 * `submit` is applied to the button and to the top-up link, so both fill the footer in the same
 * way. `recharge` sets a minimum height only, which lets its longer text wrap.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  picture: { flex: 1, height: tpx(160) },
  offer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.s,
    marginVertical: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.accentSoft,
  },
  offerText: { ...type.body, flexShrink: 1 },
  link: { ...type.body, color: colors.accent },
  help: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.s, padding: space.s },
  hint: { ...type.caption, lineHeight: type.body.lineHeight, color: colors.textFaint },
  submit: { flex: 1 },
  recharge: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: tpx(46),
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.price,
  },
  rechargeText: { ...type.strong, color: colors.onAccent, textAlign: 'center' },
})
