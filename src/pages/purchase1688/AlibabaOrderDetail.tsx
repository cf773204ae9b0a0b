/*
 * Shows one 1688 order with the actions that its state allows: paying or cancelling while it is
 * unpaid, and a refund once it is paid. The order is loaded again when the screen regains focus,
 * when the app returns to the foreground and when orders change. `data` is the record that the
 * shared purchase functions work on, while `order` is its 1688 form for display and refunds. Every
 * action button is hidden while the state at hand counts as outdated.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { addition } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { ButtonRow, type RowButton } from '@/components/ButtonRow'
import { CopyButton } from '@/components/CopyButton'
import { StickyFooter } from '@/components/StickyFooter'
import { LoadStatus } from '@/components/LoadStatus'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { useOnForeground } from '@/components/useOnForeground'
import { useOnRefocus } from '@/components/useOnRefocus'
import { $t } from '@/i18n/language'
import { SuggestedGoods } from '@/pages/goods/SuggestedGoods'
import { useFen } from '@/pages/goods/useFen'
import { useSuggestedGoods } from '@/pages/goods/useSuggestedGoods'
import { CancelOrder } from '@/pages/purchase/orders/CancelOrder'
import { parseDestination } from '@/pages/purchase/orders/destination'
import { isUnpaid, paidUnitPrice } from '@/pages/purchase/orders/orderMoney'
import { OrderCancelPanel } from '@/pages/purchase/orders/OrderCancelPanel'
import { OrderGoods, OrderHead } from '@/pages/purchase/orders/OrderParts'
import { isPaidSince, loadOrders, useOnOrdersChanged, usePaying } from '@/pages/purchase/payments'
import { confirmAndPay } from '@/pages/purchase/purchaseActions'
import type { AlibabaPurchaseOrder } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { alibaba, orderView, originalOrder } from './market'
import { useRefund } from './useRefund'

/**
 * States that have a translated text. A further state needs an entry here as well as a
 * translation, or refundText shows it as it came.
 */
const refundStates = [
  'REFUND_CLOSE',
  'REFUND_SUCCESS',
  'WAIT_BUYER_MODIFY',
  'WAIT_BUYER_SEND',
  'WAIT_SELLER_AGREE',
  'WAIT_SELLER_RECEIVE',
]
const refundText = (state: string) =>
  refundStates.includes(state) ? $t(`orderDetail.refundStatusEnum.${state}`) : state

/** A 1688 order, with its actions. */
export default function AlibabaOrderDetail({ route }: ScreenProps<'AlibabaOrderDetail'>) {
  const { orderId } = route.params ?? {}
  // A reply without orders counts as a failure, because success depends on the length of the list.
  // Without an id nothing is requested, and the screen says that there is no order. `loaded` keeps
  // the remaining results, of which isOutdated and markOutdated are used below.
  const { data, loading, failed, error, reload, reloadChanged, ...loaded } = useLoad(
    () =>
      orderId
        ? loadOrders({}, orderView(orderId)).then((page) => ({
            success: Boolean(page?.orders.length),
            data: page?.orders[0],
          }))
        : undefined,
    [orderId],
  )
  // The order can change while the member is on another screen or in another app, for example to
  // pay, so either return loads it again.
  useOnRefocus(() => void reload())
  useOnForeground(() => void reload())
  useOnOrdersChanged(() => void reload(), [0, 2000])

  // Data from before a payment would still offer to pay. If loading fails and isPaidSince holds
  // for the data at hand, it therefore counts as outdated too.
  const isOutdated = loaded.isOutdated || (failed && isPaidSince(data))
  const order = data && originalOrder(data)
  // The status name is withheld while it is outdated. The title is then the loading text or, after
  // a failure, `false`, which the header replaces with the general title.
  const title = isOutdated ? !failed && $t('messages.loading') : getTransfersTextByKey(order?.orderStatusName)
  const isPaying = usePaying(data)
  // This alone doesn't show the dialog. CancelOrder gets the order only while it is also unpaid,
  // so a payment that becomes known in the meantime takes the order away from it.
  const [isCancelling, setIsCancelling] = useState(false)
  const suggestions = useSuggestedGoods({ keyword: $t('orderDetail.hotProducts') }, alibaba)
  const refund = useRefund(order, () => void reloadChanged())

  // One line with a refund state is enough to hide the refund button for the whole order. Any
  // state counts, even REFUND_CLOSE.
  const hasRefund = order?.detailResults?.some(({ refundStatus }) => refundStatus)
  const buttons: RowButton[] = []
  // The two branches exclude each other, so paying and refunding are never offered together.
  // During a payment the buttons stay visible but disabled, which prevents cancelling or paying
  // again from here.
  if (data && !isOutdated && isUnpaid(data)) {
    buttons.push(
      { text: $t('orderDetail.cancelOrder'), disabled: isPaying, onPress: () => setIsCancelling(true) },
      {
        text: $t(isPaying ? 'orderDetail.paying' : 'orderDetail.continuePayment'),
        isPrimary: true,
        disabled: isPaying,
        // This takes `data` rather than `order`, since the shared payment code works on the shared
        // record and learns the market from the second argument.
        onPress: () => confirmAndPay(data, alibaba),
      },
    )
  } else if (!isOutdated && order?.payTime && !hasRefund) {
    // This branch is also reached without data, but then there is no payTime and no button. `busy`
    // blocks a second start while a refund is being prepared or sent.
    buttons.push({ text: $t('orderDetail.applyRefund'), disabled: refund.busy, onPress: refund.begin })
  }

  // An outdated order stays visible under the loading title while a newer state is on its way. It
  // gives way to LoadStatus only if loading has failed as well, and a retry is offered only after
  // a failure.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={title || $t('goods.myOrders')} leftWidth={tpx(44)} rightWidth={tpx(44)} />
      <SuggestedGoods
        list={suggestions}
        onRefresh={() => void reload()}
        header={
          <View style={styles.content}>
            {order && !(isOutdated && failed) ? (
              <Order order={order} />
            ) : (
              <LoadStatus
                loading={loading}
                error={error}
                text={orderId ? undefined : $t('text.noOrderData')}
                onRetry={failed ? () => void reload() : undefined}
              />
            )}
          </View>
        }
      />
      {buttons.length ? (
        <StickyFooter>
          <ButtonRow buttons={buttons} />
        </StickyFooter>
      ) : null}
      <CancelOrder
        order={isCancelling && isUnpaid(data) ? data : undefined}
        onClose={() => setIsCancelling(false)}
        onChanged={loaded.markOutdated}
        market={alibaba}
      />
      <OrderCancelPanel
        visible={refund.isOpen}
        popupTitle={$t('orderDetail.applyRefund')}
        reasonTitle={$t('refund.refundReason')}
        cancelReason={refund.reasons}
        submitText={$t('refund.submit')}
        cancelText={$t('actions.cancel')}
        busy={refund.busy}
        onClose={refund.close}
        onSubmit={refund.submit}
      />
    </View>
  )
}

/**
 * Draws everything from the record it is given, so a reload needs no more than a new `order`. The
 * address card is left out if parseDestination finds none, the commission if it is zero or
 * missing, and the payment time until there is one.
 */
function Order({ order }: { order: AlibabaPurchaseOrder }) {
  const { money } = useFen()
  const address = parseDestination(order)
  const { detailResults = [], shippingFee, commissionFee, commissionRate = 0, payTime } = order
  // The quantity isn't multiplied in, because purchaseMoney covers the whole line; paidUnitPrice
  // below derives the price of one piece from both. Lines of 1200 and 300 give 1500, and an order
  // without lines gives 0.
  const goodsMoney = detailResults.reduce((sum, { purchaseMoney }) => addition(sum, purchaseMoney), 0)
  // A missing number becomes an empty string, so that neither the row nor the clipboard gets the
  // word "undefined".
  const number = String(order.outerOrderId ?? '')
  return (
    <>
      {address ? (
        <Card style={styles.address}>
          <Txt style={type.body}>{getTransfersTextByKey(address.address)}</Txt>
          <Txt style={styles.faint}>
            {`${getTransfersTextByKey(address.name)} ${address.mobile_phone || address.phone || ''}`}
          </Txt>
        </Card>
      ) : null}
      <Card>
        <OrderHead tag={alibaba.shopTag} shop={order.shopName} />
        {detailResults.map(({ image, title, spec, quantity, purchaseMoney, refundStatus }, index) => (
          <OrderGoods
            key={index}
            picture={image}
            title={title}
            spec={spec}
            quantity={quantity}
            price={money(paidUnitPrice({ purchaseMoney, quantity }))}
          >
            {refundStatus ? <Txt style={styles.refund}>{refundText(refundStatus)}</Txt> : null}
          </OrderGoods>
        ))}
      </Card>
      <Card>
        <LabelRow label={$t('alibaba.orderConfirm.goodsTotal')}>{money(goodsMoney)}</LabelRow>
        <LabelRow label={$t('orderDetail.shippingFee')}>{money(shippingFee)}</LabelRow>
        {Number(commissionFee) ? (
          <LabelRow label={$t('text.commissionLabel')}>
            {`${money(commissionFee)}(${commissionRate}%)`}
          </LabelRow>
        ) : null}
        <LabelRow strong label={$t('orderDetail.totalPayment')}>
          {money(order.orderMoney)}
        </LabelRow>
      </Card>
      <Card>
        <LabelRow
          label={$t('orderDetail.orderNumber')}
          after={
            <CopyButton text={number} of={$t('orderDetail.orderNumber')} doneKey="messages.copySuccess" />
          }
        >
          {number}
        </LabelRow>
        <LabelRow label={$t('orderDetail.createTime')}>{order.createTime ?? '--'}</LabelRow>
        {payTime ? <LabelRow label={$t('orderDetail.payTime')}>{payTime}</LabelRow> : null}
      </Card>
    </>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  address: { gap: space.xs, paddingVertical: space.m },
  faint: { ...type.caption, color: colors.textFaint },
  refund: { ...type.caption, color: colors.accent },
})
