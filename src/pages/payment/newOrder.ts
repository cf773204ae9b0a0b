import { division } from '@/base/decimal'
import { $emit } from '@/base/events'
import { parseFlag } from '@/base/json'
import { requireSameSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { logisticServiceKey, setUserStorageByKey } from '@/base/userStorage'
import { $t } from '@/i18n/language'
import { allInStorage } from '@/pages/parcels/model'
import { deselectParcels } from '@/pages/parcels/selectedParcels'
import { cancelledStates } from '@/pages/parcels/shippingOrder'
import { postToHostPage } from '@/platform/hostPage'
import { isSessionOver } from '@/services/response'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { CreatedOrderInfo, CreateOrderData, Id, ParcelOrder } from '@/services/mainApi/types'
import { sendTracked } from '@/services/sendTracked'
import { waitForOutcome } from '@/services/waitForOutcome'
import { errorText } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'
import { StackActions } from '@/utils/stackActions'

import {
  removeAttempts,
  removeCreatedOrder,
  storeAttempt,
  storeCreatedOrder,
  readAttempts,
  fingerprintOf,
} from './orderAttempts'
import { createPaymentFlow, type ReplaceScreen, type Payment } from './paymentFlow'
import { newOrderRules, showTextAlert } from './payRules'
import type { OrderForm } from './paySheetTypes'

const reloadDelayMs = 1000
const withoutToast = { quiet: true }
/** Key of the order creation among the pending requests. */
const requestKey = 'shipping order'

const comparedTexts = [
  'productId',
  'orderProcessed',
  'name',
  'mobile',
  'country',
  'province',
  'city',
  'town',
  'address',
  'buyerMessage',
  'taxMode',
] as const
const comparedAmounts = ['compensationPrice', 'collectionPrice'] as const
/** Amounts that are compared as numbers, since the back end may return 20.5 as "20.50". */
const declaredAmounts: (keyof CreateOrderData)[] = ['declarationItemQt', 'declarationItemPrice']

const text = (value: unknown) => String(value || '')

/** Whether an order has the same data as the form. Comparing the parcels isn't enough: the recipient may differ. */
function matchesRecord(record: CreateOrderData, order: ParcelOrder): boolean {
  const { district, ...others } = order
  const orderFields: Record<string, unknown> = { ...others, town: district }
  const isSame = (name: keyof CreateOrderData) =>
    orderFields[name] == null ||
    text(orderFields[name]) === text(record[name]) ||
    (declaredAmounts.includes(name) && Number(orderFields[name] || 0) === Number(record[name] || 0))
  const declared = (Object.keys(record) as (keyof CreateOrderData)[]).filter((name) =>
    name.startsWith('declaration'),
  )
  return (
    [...comparedTexts, ...declared].every(isSame) &&
    comparedAmounts.every((name) => Number(order[name] || 0) === Number(record[name] || 0))
  )
}

/** Finds the order that contains any of these parcels. A parcel is only in one order at a time. */
async function findOrderWith(record: CreateOrderData) {
  const { packages = [] } = record
  const waybills = new Set(packages.flatMap(({ firstWaybillNo }) => firstWaybillNo ?? []))
  if (!waybills.size) return undefined
  // Loads the parcels before the orders. Otherwise, if the order is created in between, an earlier one may be taken for
  // it.
  const inStorage = await retryOnce((options) =>
    mainApi.getPackageList(allInStorage(), { ...options, reload: true, untranslated: true }),
  )
  if (!inStorage.success) throw new Error('The parcels failed to load')
  const storedIds = new Set(inStorage.data?.list?.map(({ id }) => String(id)))
  const { success, data } = await retryOnce((options) =>
    mainApi.queryOrdersOnPageByH5(
      { pageNum: 1, pageSize: 10, orderStatusNotInList: cancelledStates },
      { ...options, untranslated: true },
    ),
  )
  if (!success) throw new Error('The list of orders failed to load')
  const sharedParcels = ({ firstWaybillNoList }: ParcelOrder) =>
    packages.filter(({ firstWaybillNo = '' }) => firstWaybillNoList?.includes(firstWaybillNo))
  // Several parcels can have the same waybill number: a paid order without the form's parcels contains other ones.
  // Unpaid orders always count, since the list of parcels may not reflect a new order yet.
  const orders = data?.list?.filter(
    (row) => !parseFlag(row.payFlag) || sharedParcels(row).some(({ id }) => !storedIds.has(String(id))),
  )
  const countShared = ({ firstWaybillNoList = [] }: ParcelOrder) =>
    new Set(firstWaybillNoList.filter((waybill) => waybills.has(waybill))).size
  const hasSameParcels = (row: ParcelOrder) =>
    countShared(row) === waybills.size && new Set(row.firstWaybillNoList).size === waybills.size
  const row = orders?.find(hasSameParcels) ?? orders?.find(countShared)
  if (!row) return undefined
  const { data: order } = await retryOnce((options) =>
    mainApi.getParceOrderDetailInfo({ id: row.id }, { ...options, untranslated: true }),
  )
  if (!order) throw new Error('The order failed to load')
  return {
    order: { ...order, orderId: order.orderId ?? row.id },
    parcelIds: sharedParcels(row).map(({ id }) => id),
    isSame: hasSameParcels(row) && matchesRecord(record, order),
  }
}

const toOrderInfo = ({
  orderCode,
  orderId,
  deliveryOrderCode,
  payNo,
  productId,
  feeWeight,
}: ParcelOrder): CreatedOrderInfo => ({ orderCode, orderId, deliveryOrderCode, payNo, productId, feeWeight })

const openOrder = (id: Id | undefined) => navigationService.navigate('ParcelOrderDetail', { id })

/** Shows a message about an order, with a button that opens it. */
const showOrderMessage = (text: string, { deliveryOrderCode = '', orderId }: CreatedOrderInfo) =>
  showAlert($t('common.prompt.systemNotice'), $t(text, { code: deliveryOrderCode }), [
    { text: $t('actions.close'), style: 'cancel' },
    { text: $t('actions.viewDetail'), onPress: () => openOrder(orderId) },
  ])

/** Creates a new shipping order and pays it. The order is created only once, however often the member tries. */
export function createNewOrder(
  leave: ReplaceScreen,
  { confirmOrder, onOrderRejected, onAlreadyOrdered }: OrderForm,
) {
  const flow = createPaymentFlow(newOrderRules, leave)
  let isCreating = false
  /** Time at which the request that creates the order was sent. */
  let sentAt = 0

  /**
   * Returns the order for the form's data, creating it if necessary. If the parcels are already in a different order,
   * shows a message about that order instead of paying it.
   */
  async function findOrCreateOrder(record: CreateOrderData): Promise<CreatedOrderInfo | undefined> {
    const fingerprint = fingerprintOf(record)
    const earlier = readAttempts()
    const settle = (found: Awaited<ReturnType<typeof findOrderWith>>) => {
      if (!found) return undefined
      const { order, parcelIds, isSame } = found
      if (!isSame || earlier.some((other) => other !== fingerprint)) {
        showOrderMessage('messages.parcelsInOtherOrder', order)
        return void onAlreadyOrdered(parcelIds)
      }
      flow.adopt(toOrderInfo(order))
      return toOrderInfo(order)
    }
    // Searches for an existing order first, since the response to an earlier request may have been lost.
    const existing = earlier.length ? await findOrderWith(record) : undefined
    if (existing) return settle(existing)
    storeAttempt(fingerprint)
    sentAt = Date.now()
    const reply = await sendTracked(requestKey, () =>
      mainApi.createQzUserOrderV2(record, withoutToast),
    ).catch((error) => {
      if (isSessionOver(error)) throw error
      console.warn('Lost the response to a new order:', String(error))
    })
    if (reply?.data?.orderCode) return reply.data
    // Browsers resend a request if the connection breaks: the order may exist although the second request was rejected.
    const check = async () => (await findOrderWith(record)) ?? false
    const found = await waitForOutcome(requestKey, check).catch((error) => {
      if (!reply) throw error
    })
    if (found) return settle(found)
    if (reply) {
      removeAttempts()
      onOrderRejected()
    }
    showTextAlert(errorText({ ...reply, success: false }, 'common.prompt.orderFailed'))
  }

  /** Returns the order, creating it if necessary. `undefined` after an error, which has been shown already. */
  async function ensureOrder(record: CreateOrderData): Promise<CreatedOrderInfo | undefined> {
    const { order } = flow.get()
    if (order.orderCode) return order
    isCreating = true
    showPageLoading($t('common.prompt.createOrderLoading'))
    try {
      if (!(await requireSameSession(confirmOrder()))) {
        // No message is needed while the form is open, since the form has shown why the order can't be created.
        return flow.isScreenActive() ? undefined : void showTextAlert($t('common.prompt.orderFailed'))
      }
      const created = await findOrCreateOrder(record)
      if (!created) return undefined
      flow.patch({ order: created })
      removeAttempts()
      deselectParcels(record.packages ?? [], { isOrdered: true })
      if (flow.isScreenActive()) storeCreatedOrder({ id: created.orderId })
      localStorage.removeItem('declarationAddItemData')
      return created
    } catch (error) {
      if (isSessionOver(error)) throw error
      console.warn('The outcome of a new order is unknown:', String(error))
      showTextAlert($t('messages.orderUnconfirmed'))
    } finally {
      if (isCreating) hidePageLoading()
      isCreating = false
    }
  }

  function rememberLogisticService({ currentLogisticServiceDataItemCode: code, addressId }: CreateOrderData) {
    if (code && addressId) setUserStorageByKey(logisticServiceKey(addressId), code)
  }

  /** Whether the member can leave the form. If the order exists already, asks them to confirm and returns `false`. */
  function canLeave(close?: () => void): boolean {
    if (!flow.get().order.orderCode || !flow.isScreenActive()) return true
    confirmLeave(() => {
      close?.()
      flow.leaveFor(StackActions.popTo('OrderPage'))
    })
    return false
  }

  return {
    ...flow,
    open(isFocused?: () => boolean) {
      const close = flow.open(isFocused)
      return () => {
        close()
        removeCreatedOrder()
        // Hides the loading indicator, which would cover the next screen. The order is still being created.
        if (isCreating) hidePageLoading()
        isCreating = false
      }
    },

    /** Pays the order, creating it if necessary. Without a payment method, no order is created. */
    pay: (record: CreateOrderData, payment: Payment | undefined) =>
      flow.once(async () => {
        if (!payment) return flow.run(payment)
        const isNew = !flow.get().order.orderCode
        const order = await ensureOrder(record)
        if (!order) return
        if (isNew) $emit('create-collection-order-success', order)
        if (!flow.isScreenActive()) return showOrderMessage('messages.orderWaitsToBePaid', order)
        await flow.run(payment, sentAt)
        if (flow.get().isTaobaoShown && flow.isScreenActive()) {
          storeCreatedOrder({ id: order.orderId, isForTaobao: true })
        }
      }),

    /** Creates an order that is paid after the warehouse has packed and weighed it. */
    createUnpaid: (record: CreateOrderData) =>
      flow.once(async () => {
        const order = await ensureOrder(record)
        if (!order) return
        rememberLogisticService(record)
        setTimeout(() => $emit('create-collection-order-success', order), reloadDelayMs)
        postToHostPage('h5Message-create-package-order-success')
        if (!flow.isScreenActive()) return showOrderMessage('messages.orderCreated', order)
        const { orderProcessed, price, serviceProductId, zipCode, totalWeight, productName } = record
        flow.leaveFor(
          StackActions.replace('ConsolidationUnPayStep3', {
            orderProcessed,
            orderCode: order.orderCode,
            price,
            serviceProductId,
            zipCode,
            totalGrossWeight: totalWeight ? division(totalWeight, 1000) : '--.--',
            productName: productName || '',
            orderId: order.orderId,
            deliveryOrderCode: order.deliveryOrderCode,
            applicationProcess: true,
          }),
        )
      }),

    canLeave,
    /** Whether the member can go back from the sheet to the form. */
    canClose: (close: () => void) => !isCreating && canLeave(close),
  }
}

/**
 * Asks the member to confirm that they leave an unpaid order. `leave` should open the list of orders, where they can
 * pay it later.
 */
export function confirmLeave(leave: () => void) {
  showAlert($t('common.prompt.systemNotice'), $t('messages.orderCreatedCannotCloseTip'), [
    { text: $t('actions.cancel'), style: 'cancel' },
    { text: $t('actions.sure'), onPress: leave },
  ])
}
