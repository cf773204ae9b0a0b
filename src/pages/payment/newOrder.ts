import { division } from '@/base/decimal'
import { $emit } from '@/base/events'
import { requireSameSession } from '@/base/session'
import { localStorage } from '@/base/storage'
import { logisticServiceOf, setUserStorageByKey } from '@/base/userStorage'
import { $t } from '@/i18n/language'
import { removeSelectedParcels } from '@/pages/parcels/selectedParcels'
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

const newsDelay = 1000
const toldHere = { quiet: true }
/** Of the request that creates one. */
const mark = 'shipping order'

const sameText = [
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
const sameAmount = ['compensationPrice', 'collectionPrice'] as const
/** The back end may return 20.5 as "20.50". */
const declaredAmounts: (keyof CreateOrderData)[] = ['declarationItemQt', 'declarationItemPrice']

const text = (value: unknown) => String(value || '')

/** Whether an order says what the form says: another one with the same parcels may go to somebody else. */
function saysTheSame(record: CreateOrderData, order: ParcelOrder): boolean {
  const { district, ...others } = order
  const told: Record<string, unknown> = { ...others, town: district }
  const isSame = (name: keyof CreateOrderData) =>
    told[name] == null ||
    text(told[name]) === text(record[name]) ||
    (declaredAmounts.includes(name) && Number(told[name] || 0) === Number(record[name] || 0))
  const declared = (Object.keys(record) as (keyof CreateOrderData)[]).filter((name) =>
    name.startsWith('declaration'),
  )
  return (
    [...sameText, ...declared].every(isSame) &&
    sameAmount.every((name) => Number(order[name] || 0) === Number(record[name] || 0))
  )
}

/** The order in which any of the record's parcels are by now. A parcel is in one order at a time. */
async function findOrderWith(record: CreateOrderData) {
  const waybills = new Set(record.packages?.flatMap(({ firstWaybillNo }) => firstWaybillNo ?? []))
  if (!waybills.size) return undefined
  const { success, data } = await retryOnce((how) =>
    mainApi.queryOrdersOnPageByH5(
      { pageNum: 1, pageSize: 10, orderStatusNotInList: cancelledStates },
      { ...how, untranslated: true },
    ),
  )
  if (!success) throw new Error('no list of orders')
  const shared = ({ firstWaybillNoList = [] }: ParcelOrder) =>
    new Set(firstWaybillNoList.filter((one) => waybills.has(one))).size
  const hasSameParcels = (row: ParcelOrder) =>
    shared(row) === waybills.size && new Set(row.firstWaybillNoList).size === waybills.size
  const row = data?.list?.find(hasSameParcels) ?? data?.list?.find(shared)
  if (!row) return undefined
  const { data: order } = await retryOnce((how) =>
    mainApi.getParceOrderDetailInfo({ id: row.id }, { ...how, untranslated: true }),
  )
  if (!order) throw new Error('no such order')
  return {
    order: { ...order, orderId: order.orderId ?? row.id },
    isSame: hasSameParcels(row) && saysTheSame(record, order),
  }
}

const infoOf = ({
  orderCode,
  orderId,
  deliveryOrderCode,
  payNo,
  productId,
  feeWeight,
}: ParcelOrder): CreatedOrderInfo => ({ orderCode, orderId, deliveryOrderCode, payNo, productId, feeWeight })

const openOrder = (id: Id | undefined) => navigationService.navigate('ParcelOrderDetail', { id })

/** Tells of an order, and leads to it if the member likes. */
const pointTo = (text: string, { deliveryOrderCode = '', orderId }: CreatedOrderInfo) =>
  showAlert($t('common.prompt.systemNotice'), $t(text, { code: deliveryOrderCode }), [
    { text: $t('actions.close'), style: 'cancel' },
    { text: $t('actions.viewDetail'), onPress: () => openOrder(orderId) },
  ])

/** A new shipping order from its creation to its payment. It is created once, however often the member tries. */
export function createNewOrder(leave: ReplaceScreen, { mayOrder, onRefused }: OrderForm) {
  const roads = createPaymentFlow(newOrderRules, leave)
  let isCreating = false
  /** When the request for the order was sent. */
  let madeAt = 0

  /** The order of this record. What differs from it is for the member to decide on, never paid in its place. */
  async function place(record: CreateOrderData): Promise<CreatedOrderInfo | undefined> {
    const trace = fingerprintOf(record)
    const earlier = readAttempts()
    const settle = (found: Awaited<ReturnType<typeof findOrderWith>>) => {
      if (!found) return undefined
      const { order, isSame } = found
      if (!isSame || earlier.some((other) => other !== trace)) {
        return pointTo('messages.parcelsInOtherOrder', order) as undefined
      }
      roads.adopt(infoOf(order))
      return infoOf(order)
    }
    // The last answer was lost, maybe with an earlier page: first comes a look at what became of it.
    const known = earlier.length ? await findOrderWith(record) : undefined
    if (known) return settle(known)
    storeAttempt(trace)
    madeAt = Date.now()
    const reply = await sendTracked(mark, () => mainApi.createQzUserOrderV2(record, toldHere)).catch(
      (error) => {
        if (isSessionOver(error)) throw error
        console.warn('The answer to a new order was lost:', String(error))
      },
    )
    if (reply?.data?.orderCode) return reply.data
    // Browsers repeat a request whose connection broke: the refusal may be that of the second one.
    const look = async () => (await findOrderWith(record)) ?? false
    const found = await waitForOutcome(mark, look).catch((error) => {
      if (!reply) throw error
    })
    if (found) return settle(found)
    if (reply) {
      removeAttempts()
      onRefused()
    }
    showTextAlert(errorText(reply, 'common.prompt.orderFailed'))
  }

  /** The order, created if there is none yet; nothing after a failure, which the member has been told. */
  async function ensureOrder(record: CreateOrderData): Promise<CreatedOrderInfo | undefined> {
    const { order } = roads.get()
    if (order.orderCode) return order
    isCreating = true
    showPageLoading($t('common.prompt.createOrderLoading'))
    try {
      if (!(await requireSameSession(mayOrder()))) {
        // The form says why, but not to somebody who has left it.
        return roads.isScreenActive() ? undefined : void showTextAlert($t('common.prompt.orderFailed'))
      }
      const created = await place(record)
      if (!created) return undefined
      roads.patch({ order: created })
      removeAttempts()
      removeSelectedParcels(record.packages)
      if (roads.isScreenActive()) storeCreatedOrder({ id: created.orderId })
      localStorage.removeItem('declarationAddItemData')
      return created
    } catch (error) {
      if (isSessionOver(error)) throw error
      console.warn('Whether there is a new order is not known:', String(error))
      showTextAlert($t('messages.orderUnconfirmed'))
    } finally {
      if (isCreating) hidePageLoading()
      isCreating = false
    }
  }

  function rememberLogisticService({ currentLogisticServiceDataItemCode: code, addressId }: CreateOrderData) {
    if (code && addressId) setUserStorageByKey(logisticServiceOf(addressId), code)
  }

  /** Whether the member may leave the form: not silently once what it says has become an order. */
  function mayLeave(close?: () => void): boolean {
    if (!roads.get().order.orderCode || !roads.isScreenActive()) return true
    confirmLeave(() => {
      close?.()
      roads.leaveFor(StackActions.popTo('OrderPage'))
    })
    return false
  }

  return {
    ...roads,
    open(isFocused?: () => boolean) {
      const close = roads.open(isFocused)
      return () => {
        close()
        removeCreatedOrder()
        // What covers the screen goes with it; the order is still being made.
        if (isCreating) hidePageLoading()
        isCreating = false
      }
    },

    /** Creates the order if need be and pays it. Without a way to pay there is no order either. */
    pay: (record: CreateOrderData, payment: Payment | undefined) =>
      roads.once(async () => {
        if (!payment) return roads.run(payment)
        const isNew = !roads.get().order.orderCode
        const order = await ensureOrder(record)
        if (!order) return
        if (isNew) $emit('create-collection-order-success', order)
        if (!roads.isScreenActive()) return pointTo('messages.orderWaitsToBePaid', order)
        await roads.run(payment, madeAt)
        if (roads.get().isTaobaoShown && roads.isScreenActive()) {
          storeCreatedOrder({ id: order.orderId, isForTaobao: true })
        }
      }),

    /** Creates the order, to be paid once the warehouse has packed and weighed it. */
    createUnpaid: (record: CreateOrderData) =>
      roads.once(async () => {
        const order = await ensureOrder(record)
        if (!order) return
        rememberLogisticService(record)
        setTimeout(() => $emit('create-collection-order-success', order), newsDelay)
        postToHostPage('h5Message-create-package-order-success')
        if (!roads.isScreenActive()) return pointTo('messages.orderCreated', order)
        const { orderProcessed, price, serviceProductId, zipCode, totalWeight, productName } = record
        roads.leaveFor(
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

    mayLeave,
    /** Whether the member may go back to the form from its sheet. */
    mayClose: (close: () => void) => !isCreating && mayLeave(close),
  }
}

/** The order stands, so the only way on is the list in which it waits. */
export function confirmLeave(leave: () => void) {
  showAlert($t('common.prompt.systemNotice'), $t('messages.orderCreatedCannotCloseTip'), [
    { text: $t('actions.cancel'), style: 'cancel' },
    { text: $t('actions.sure'), onPress: leave },
  ])
}
