/*
 * Shows the consolidation form and carries it through to payment. The form controller holds the
 * state outside React; the cards render its snapshots and call its methods. Submitting hands the
 * order to the payment card through a ref, and that card calls back to confirm the order, to
 * report a rejection or to drop parcels that already have an order. An open payment sheet must
 * match the form, so it is checked after changes of address or parcels, after confirmation and
 * after a rejection. The controller is initialised after mounting and closed on unmounting.
 */
import { useNavigation } from '@react-navigation/native'
import { useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native'

import { $on } from '@/base/events'
import { tpx } from '@/base/scale'
import { AutoHeightTextInput } from '@/components/form/AutoHeightTextInput'
import { KeyboardAvoider } from '@/components/form/KeyboardAvoider'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import type { ScreenProps } from '@/components/screenMap'
import { useOnForeground } from '@/components/useOnForeground'
import { useOnRefocus } from '@/components/useOnRefocus'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { AddressCard } from '@/pages/address/AddressCard'
import { deselectParcels, readSelectedParcels, updateSelectedParcel } from '@/pages/parcels/selectedParcels'
import { payFirst } from '@/pages/parcels/shippingOrder'
import { readCreatedOrder } from '@/pages/payment/orderAttempts'
import { PayOrderCard } from '@/pages/payment/PayOrderCard'
import type { PaySheetHandle } from '@/pages/payment/paySheetTypes'
import { mainApi } from '@/services/mainApi'
import type { Id } from '@/services/mainApi/types'
import { showError } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { saveGetback } from '@/utils/navigation'

import { EditPackageItemList } from './cards/EditPackageItemList'
import { FormCard, FormChoices, FormRow, LoadingCard } from './cards/FormCard'
import { FormFooter } from './cards/FormFooter'
import { InformantEdit } from './cards/InformantEdit'
import { PriceDetail } from './cards/PriceDetail'
import { RouteCard } from './cards/RouteCard'
import { SelectExpressItemList } from './cards/SelectExpressItemList'
import { SelectProductsScrollBar } from './cards/SelectProductsScrollBar'
import { useTranslations } from '@/components/useTranslations'
import { StackActions } from '@/utils/stackActions'
import { createConsolidationForm } from './form/controller'
import { isPickup, weightText } from './form/records'

/**
 * Read once when the module loads. It chooses between two layouts: a list of logistic services, or
 * a route card with products.
 */
const usesLogisticServices = Boolean(siteConfigs.isUseLogisticsProduct)

/**
 * The controller gets the API, timer and messages passed in, so it doesn't depend on this screen.
 * The parcels are read once, here; later changes have to reach the form through its methods.
 */
const createForm = (picked?: string) =>
  createConsolidationForm({
    api: mainApi,
    wait: (milliseconds) => new Promise((resolve) => setTimeout(resolve, milliseconds)),
    alert: showAlert,
    reportError: showError,
    parcels: readSelectedParcels(picked),
    usesLogisticServices,
  })

/** The consolidation form: turns the selected parcels into one shipping order. */
export default function ConsolidationStep1({ route }: ScreenProps<'InitiationOfConsolidationStep1'>) {
  const navigation = useNavigation()
  // The initializer runs only for the first render. When removeParcels changes the route
  // parameters, the form and what the member has entered therefore survive.
  const [form] = useState(() => createForm(route.params?.picked))
  // Renders again whenever the controller reports a new snapshot. Callbacks that may run late call
  // form.get() instead, since this value belongs to one render.
  const state = useSyncExternalStore(form.subscribe, form.get, form.get)
  const { formData, address, parcels, products, processingOptions, failedValidations } = state
  const translate = useTranslations(processingOptions.map(({ text }) => text))
  const paySheet = useRef<PaySheetHandle>(null)
  const scrollView = useRef<ScrollViewInstance>(null)
  // A ref, since storing the position needs no new render.
  const declarationTop = useRef(0)

  // Without parcels there is nothing to consolidate: the screen is left, and neither the loading
  // nor the listeners start. With a created order, it is replaced by that order's screen, so going
  // back doesn't lead to an empty form.
  useEffect(() => {
    if (!form.get().parcels.length) {
      const { id, isForTaobao } = readCreatedOrder() ?? {}
      if (!id) return saveGetback(navigation)
      // After a reload of the browser tab, opens the order that was created from the form.
      return navigation.dispatch(
        isForTaobao
          ? StackActions.replace('ConsolidationStep3', { orderId: id, directPayments: true })
          : StackActions.replace('ParcelOrderDetail', { id, backindex: true }),
      )
    }
    form.initializeData()
    // Collects the functions that end each subscription, for the cleanup below.
    const stopListening = [
      $on('declarationEditSingleItemSuccess', (edited) => {
        // The event can arrive without a parcel, and then nothing has changed. Otherwise both
        // copies are updated: the one in the form and the one in the stored selection, from which
        // a new form would be built.
        if (!edited) return
        form.onParcelEdited(edited)
        updateSelectedParcel(edited)
      }),
      $on('reload-address-list', () => void form.checkAddress()),
    ]
    // Without this, the listeners would go on calling a form whose screen is gone.
    return () => {
      stopListening.forEach((stop) => stop())
      form.close()
    }
  }, [form, navigation])
  // Reloads the address and the parcels, which may have been edited on another device.
  useOnForeground(form.onForeground)
  useOnRefocus(form.reloadParcels)

  // Runs when failedValidations changes, and scrolls up or down to the declaration only if it is
  // set. Clearing it leaves the scroll position alone.
  useEffect(() => {
    if (failedValidations) scrollView.current?.scrollTo({ y: declarationTop.current, animated: false })
  }, [failedValidations])

  /**
   * Closes the payment sheet after a change of the form, unless its order exists or is being created: the form can't
   * change that order any more.
   */
  const closeIfChanged = () => {
    // Read from the ref at each call, because the payment may have started or the order code may
    // have arrived since the last render. Before the sheet has mounted or after it is gone, this
    // is undefined and nothing happens.
    const sheet = paySheet.current
    if (form.isOutdated() && !sheet?.isPaying() && !sheet?.getOrderInfo().orderCode) sheet?.close()
  }
  // Covers changes that come from outside the fields, such as a reload on returning to the app.
  // Edits of other form data don't run this check.
  useEffect(closeIfChanged, [form, address, parcels])

  // The card shows only until a service is known; a later reload keeps the chosen service in view
  // without it.
  const isServiceLoading = usesLogisticServices && state.isLoading && !state.logisticService
  const isProductLoading = !usesLogisticServices && state.isLoading

  const submit = () => {
    // Returns no order if the form can't be submitted yet, and then the payment sheet isn't
    // touched.
    const order = form.onNextBtnClick()
    if (!order) return
    // Paying first opens the sheet with the order. Any other choice creates the order directly, to
    // be paid later.
    if (order.orderProcessed === payFirst) paySheet.current?.open(order)
    else void paySheet.current?.createOrderAfterPayAction(order)
  }
  /**
   * Closes the payment sheet if its order differs from the form. If not, the sheet stays open, so that the member can
   * retry.
   */
  const closeIfOutdated = () => void (form.isOutdated() && paySheet.current?.close())
  // The check runs whether the confirmation succeeds or fails, and finally passes that outcome on
  // to the payment card. Unlike closeIfChanged, it doesn't look at a running payment, as the
  // confirmation is itself a step of paying.
  const confirmOrder = () => form.confirmAddress().finally(closeIfOutdated)
  /**
   * Reloads the price, since the coupon may have been used on another device. Closes the payment sheet if the form has
   * removed the coupon.
   */
  const onOrderRejected = () => void form.onUpdateAmountDetail().then(closeIfChanged)

  /** Removes parcels from the form and from all selections. */
  const removeParcels = (ids: Id[], isOrdered = false) => {
    // Comes before the check for the sheet, so the stored selection loses the parcels even if the
    // screen is gone. React clears the ref on unmounting, which is how the next step notices that.
    const params = deselectParcels(form.get().parcels, { ids, isOrdered })
    // The response to an order may arrive after the member has left the form.
    if (!paySheet.current) return
    // The sheet still holds an order with the removed parcels, so it closes before the form
    // changes.
    paySheet.current.close()
    // Keeps the route in step with the remaining selection, so that a form built from it later
    // doesn't bring the parcels back.
    navigation.setParams(params)
    form.removeParcels(ids)
  }

  // With logistic services, the product bar needs at least two products, since a single one leaves
  // no choice: 1 > 1 is false. Without them, one product is enough: 1 > 0. Likewise, the
  // processing choice appears only from two options.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('consolidationStep1.title')} backgroundColor="rgba(0,0,0,0)" />
      <KeyboardAvoider>
        <ScrollView
          ref={scrollView}
          automaticallyAdjustKeyboardInsets
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.content}
        >
          <View style={styles.address}>
            <AddressCard
              addressInfo={address}
              isLoading={state.isLoading}
              onSelectAddress={form.onSelectAddressSuccess}
            />
          </View>
          <EditPackageItemList
            items={parcels}
            totalpagesWeight={weightText(parcels)}
            onDeleteItem={(index) => removeParcels([parcels[index].id])}
          />
          {isServiceLoading ? <LoadingCard /> : null}
          {usesLogisticServices ? (
            <SelectExpressItemList
              logisticServiceLoading={state.isLoadingService}
              ztFlag={isPickup(state)}
              totalpagesWeight={weightText(parcels)}
              country={address.country}
              warehouseCode={parcels[0]?.warehouseCode}
              currentLogisticServiceDataItem={state.logisticService}
              onItemClick={form.onLogisticItemClick}
            />
          ) : (
            <RouteCard state={state} form={form} />
          )}
          {products.length > (usesLogisticServices ? 1 : 0) ? (
            <SelectProductsScrollBar
              selectProduct={formData.productId}
              productsOptions={products}
              onSelectProduct={form.onProductPickerChange}
            />
          ) : isProductLoading ? (
            <LoadingCard />
          ) : null}

          <FormCard>
            {processingOptions.length > 1 ? (
              <FormRow stacked label={$t('consolidationStep1.orderProcessed')}>
                <FormChoices
                  options={processingOptions.map(({ text, value }) => ({
                    text: translate(text),
                    value,
                  }))}
                  value={formData.orderProcessed}
                  onChange={(orderProcessed) => form.edit({ orderProcessed })}
                />
              </FormRow>
            ) : null}
            <FormRow label={$t('consolidationStep1.remark')}>
              <AutoHeightTextInput
                value={formData.buyerMessage}
                onChangeText={(buyerMessage) => form.edit({ buyerMessage })}
                placeholder={$t('consolidationStep1.remarkPlaceholder')}
                label={$t('consolidationStep1.remark')}
                style={styles.remark}
              />
            </FormRow>
          </FormCard>
          <View
            onLayout={({ nativeEvent }) => {
              // The position is relative to the scrolled content, the parent of this view, so it
              // can be used directly as a scroll offset. It is stored again whenever cards above
              // change their height.
              declarationTop.current = nativeEvent.layout.y
            }}
          >
            <InformantEdit state={state} form={form} />
          </View>
          <PriceDetail state={state} form={form} />
        </ScrollView>
        <FormFooter state={state} onNext={submit} onRetry={form.retry} />
      </KeyboardAvoider>
      <PayOrderCard
        ref={paySheet}
        shopInfo={state.shop}
        country={address.country}
        confirmOrder={confirmOrder}
        onOrderRejected={onOrderRejected}
        onAlreadyOrdered={(ids) => removeParcels(ids, true)}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  address: { marginTop: space.xs },
  content: { paddingBottom: space.xl },
  remark: { ...type.body, fontSize: tpx(13), textAlign: 'right' },
})
