import { StackActions } from '@react-navigation/native'

import { division } from '@/base/decimal'
import { $emit } from '@/base/events'
import { localStorage } from '@/base/storage'
import { logisticServiceOf, setUserStorageByKey } from '@/base/userStorage'
import { $t } from '@/i18n/language'
import { removeHandOver } from '@/pages/parcels/handOver'
import { cancelledStates, payFirst } from '@/pages/parcels/shippingOrder'
import { tellHostPage } from '@/platform/hostPage'
import { isSignedOut } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'
import type { CreatedOrderInfo, CreateOrderData, ParcelOrder } from '@/services/mainApi/types'
import { showAlert } from '@/utils/messages'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import { createPayRoads, type Leave, type Payment } from './payRoads'
import { newOrderRules, sayInAlert } from './payRules'

const newsDelay = 1000

const sameText = ['productId', 'orderProcessed', 'country', 'province', 'city'] as const
const sameAmount = ['compensationPrice', 'collectionPrice'] as const

/** An order takes no more points than it costs, nor a coupon that is of no use: then its price tells. */
const hasSameDeductions = (record: CreateOrderData, order: ParcelOrder) =>
  (String(order.userCouponId || '') === String(record.userCouponId || '') &&
    Number(order.integral || 0) === Number(record.integral || 0)) ||
  Number(order.arAmount ?? NaN) === Number(record.price ?? NaN)

/** Whether an order says what the form says: another one with the same parcels may cost something else. */
const isMadeFrom = (record: CreateOrderData, order: ParcelOrder) =>
  sameText.every((field) => String(order[field] || '') === String(record[field] || '')) &&
  sameAmount.every((field) => Number(order[field] || 0) === Number(record[field] || 0)) &&
  hasSameDeductions(record, order)

/** The order that was made from this record, if there is one. A parcel is in one order at a time. */
async function findOrderOf(record: CreateOrderData): Promise<CreatedOrderInfo | undefined> {
  const waybills = new Set(record.packages?.flatMap(({ firstWaybillNo }) => firstWaybillNo ?? []))
  if (!waybills.size) return undefined
  const query = { pageNum: 1, pageSize: 10, orderStatusNotInList: cancelledStates }
  const { success, data } = await mainApi.queryOrdersOnPageByH5(query)
  if (!success) throw new Error('no list of orders')
  const row = data?.list?.find(({ firstWaybillNoList }) => {
    const ordered = new Set(firstWaybillNoList)
    return ordered.size === waybills.size && [...waybills].every((waybill) => ordered.has(waybill))
  })
  if (!row) return undefined
  const { data: order } = await mainApi.getParceOrderDetailInfo({ id: row.id }, { untranslated: true })
  if (!order) throw new Error('no such order')
  if (!isMadeFrom(record, order)) return undefined
  const { orderCode, orderId = row.id, deliveryOrderCode, payNo, productId, feeWeight } = order
  return { orderCode, orderId, deliveryOrderCode, payNo, productId, feeWeight }
}

/** A new shipping order from its creation to its payment. It is created once, however often the member tries. */
export function createNewOrder(leave: Leave) {
  const roads = createPayRoads(newOrderRules, leave)
  /** An order may exist of which we have not heard. */
  let isInDoubt = false

  async function place(record: CreateOrderData): Promise<CreatedOrderInfo | undefined> {
    const known = isInDoubt && (await findOrderOf(record))
    if (known) return known
    const reply = await mainApi.createQzUserOrderV2(record).catch((error) => {
      if (isSignedOut(error)) throw error
      console.warn('The answer to a new order was lost:', String(error))
      isInDoubt = true
    })
    if (reply?.data?.orderCode) return reply.data
    // Browsers repeat a request whose connection broke: the refusal may be that of the second one.
    const order = await findOrderOf(record).catch((error) => {
      if (!reply) throw error
    })
    if (!order) sayInAlert(reply?.msg || $t('common.prompt.orderFailed'))
    return order || undefined
  }

  /** The order, created if there is none yet; nothing after a failure, which the member has been told. */
  async function ensureOrder(record: CreateOrderData): Promise<CreatedOrderInfo | undefined> {
    const { order } = roads.get()
    if (order.orderCode) return order
    showPageLoading($t('common.prompt.createOrderLoading'))
    try {
      const created = await place(record)
      if (!created) return undefined
      roads.patch({ order: created })
      removeHandOver()
      localStorage.removeItem('declarationAddItemData')
      return created
    } catch (error) {
      if (isSignedOut(error)) throw error
      console.warn('Whether there is a new order is not known:', String(error))
      sayInAlert($t('messages.orderUnconfirmed'))
    } finally {
      hidePageLoading()
    }
  }

  function rememberLogisticService({ currentLogisticServiceDataItemCode: code, addressId }: CreateOrderData) {
    if (code && addressId) setUserStorageByKey(logisticServiceOf(addressId), code)
  }

  return {
    ...roads,

    /** Creates the order if need be and pays it; there is no payment while no method is selected. */
    pay: (record: CreateOrderData, payment: Payment | undefined) =>
      roads.once(async () => {
        const isNew = !roads.get().order.orderCode
        const order = await ensureOrder(record)
        if (!order) return
        if (isNew) $emit('create-collection-order-success', order)
        // Who has left the form meanwhile finds the order in the list, and pays it there.
        if (!roads.isOpen()) return
        await roads.run(payment)
      }),

    /** Creates the order, to be paid once the warehouse has packed and weighed it. */
    createUnpaid: (record: CreateOrderData) =>
      roads.once(async () => {
        const order = await ensureOrder(record)
        if (!order) return
        rememberLogisticService(record)
        setTimeout(() => $emit('create-collection-order-success', order), newsDelay)
        tellHostPage('h5Message-create-package-order-success')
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

    /** Whether the member may go back to the form: not once what it says has become an order. */
    mayClose({ orderProcessed }: CreateOrderData, close: () => void): boolean {
      const { order, isPaying } = roads.get()
      if (!order.orderCode) return !isPaying
      if (orderProcessed !== payFirst) return true
      askToLeave(() => {
        close()
        roads.leaveFor(StackActions.replace('OrderPage'))
      })
      return false
    },
  }
}

/** The order stands, so the only way on is the list in which it waits. */
export function askToLeave(leave: () => void) {
  showAlert($t('common.prompt.systemNotice'), $t('messages.orderCreatedCannotCloseTip'), [
    { text: $t('actions.cancel'), style: 'cancel' },
    { text: $t('actions.sure'), onPress: leave },
  ])
}
