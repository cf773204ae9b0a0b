/*
 * Renders one shipping order as a card: number and payment badge, facts, latest tracking entry and
 * the buttons its flags permit. Amounts, weight and the latest issue are derived from the order on
 * each render, and small local components lay out the rows. Paying, tracking and details navigate
 * to other screens, whereas cancelling is done here, with a confirmation first and a callback to
 * the parent afterwards. The card never edits the order, so a changed state shows only once the
 * parent passes new data.
 */
import dayjs from 'dayjs'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { parseFlag } from '@/base/json'
import { tpx } from '@/base/scale'
import { CopyButton } from '@/components/CopyButton'
import { useShortCurrency } from '@/utils/currency'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t, currentLanguage } from '@/i18n/language'
import type { ParcelOrder, WorkOrderDTO } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { kilograms } from '../model'
import { cancelOrder, isCancelled } from '../shippingOrder'

interface StyleDeclarationOrderItemProps {
  itemData: ParcelOrder
  /**
   * Receives all issues of the order, although the card itself shows just the last one.
   */
  onOpenWorkOrder: (issues: WorkOrderDTO[]) => void
  /**
   * Runs after every confirmed attempt, not only after a success. The parent should therefore
   * fetch the order again and not assume that it is cancelled.
   */
  onCancelOrderSuccess: () => void
}

/** Card of a shipping order, with the actions that its state allows. */
export function StyleDeclarationOrderItem({
  itemData: order,
  onOpenWorkOrder,
  onCancelOrderSuccess,
}: StyleDeclarationOrderItemProps) {
  // The currency in use may not be known yet; the empty default keeps "undefined" out of the
  // amount.
  const { nowCurrencySymbol = '' } = useShortCurrency()
  // Disables both Pay and Cancel during the request, so that an order can't be paid from this card
  // while it is being cancelled. Tracking and details remain available.
  const [cancelling, setCancelling] = useState(false)
  const { deliveryOrderCode = '', tailWaybillNoList = [], workOrderDTOS = [] } = order
  // An order's own currency wins. An empty symbol counts as missing, which ?? would not do.
  const symbol = order.currencySymbol || nowCurrencySymbol
  // Takes the first amount that converts to a number other than zero. With gotAmount "0" and
  // arAmount "25.50" the card shows "25.50", unchanged, since find returns the element and not the
  // converted number. If neither qualifies, it shows "0".
  const amount = [order.gotAmount, order.arAmount].find(Number) ?? '0'
  // A fee weight that is 0, missing or not numeric gives way to the total weight. If that is
  // unusable too, the result is 0 or NaN; both are falsy, and the card shows "-.-kg".
  const weight = Number(order.feeWeight) || Number(order.totalWeight)
  // Relies on the order in which the list arrives, as nothing is sorted here. An empty list gives
  // undefined, which hides the issue row.
  const issue = workOrderDTOS.at(-1)

  // Passed to the alert as the confirm handler, so nobody waits for its promise. It has to catch
  // request errors itself, or they would end as unhandled rejections.
  const cancel = async () => {
    // Set before the request, so the buttons are already disabled while the reply is pending.
    setCancelling(true)
    let isDone = false
    try {
      const reply = await cancelOrder(order)
      // A request can complete and still be refused. Only truthy `data` counts as done; otherwise
      // the reply itself goes to showError as the source of the message.
      isDone = Boolean(reply.data)
      if (isDone) showToast($t('messages.cancelOrderSuccess'))
      else showError(reply, 'messages.cancelOrderFailed')
    } catch (error) {
      // The error ends here, so the code after the block runs in this case as well.
      showError(error, 'messages.cancelOrderFailed')
    }
    // Reloads the order after an error, too: it may have been cancelled or paid in the meantime.
    onCancelOrderSuccess()
    // After a success the buttons stay disabled. Otherwise they would work again for the moment
    // between the reply and the arrival of the reloaded order, and the member could cancel or pay
    // it a second time.
    if (!isDone) setCancelling(false)
  }
  // Only asks. The request starts in `cancel` when the member confirms, and dismissing the
  // question leaves the card as it was.
  const handleCancelOrder = () =>
    showAlert($t('common.prompt.warningTip'), $t('messages.confirmCancelOrder'), [
      { text: $t('actions.cancel'), style: 'cancel' },
      { text: $t('actions.confirm'), onPress: cancel },
    ])

  // Each button has its own condition: Pay and Cancel follow the flags of the order, tracking
  // needs at least one tail waybill number, and details are always offered. Pay and tracking pass
  // on different things, the order's id and the joined waybill numbers.
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Txt style={styles.headLabel}>{`${$t('text.orderNumber')}:`}</Txt>
        <Txt numberOfLines={1} style={styles.code}>
          {deliveryOrderCode}
        </Txt>
        <CopyButton text={deliveryOrderCode} doneKey="text.copySuccess" />
        {parseFlag(order.payFlag) ? null : <UnpaidBadge order={order} />}
      </View>

      <View style={styles.facts}>
        <Fact label={$t('text.consignee')} figure={`${symbol}${amount}`} isAmount>
          {order.name}
        </Fact>
        <Fact label={$t('text.warehouse')} figure={`x${order.firstWaybillNoList?.length ?? 0}`}>
          {getTransfersTextByKey(order.warehouseName)}
        </Fact>
        <Fact label={$t('text.carrier')} figure={`${weight ? kilograms(weight) : '-.-'}kg`}>
          {getTransfersTextByKey(order.logisticsName)}
        </Fact>
        {tailWaybillNoList.length ? (
          <Fact label={$t('text.shippingOrderNumber')}>{tailWaybillNoList.join(',')}</Fact>
        ) : null}
        <Fact label={$t('text.orderTime')}>
          {order.createTime ? dayjs(order.createTime).format('YYYY-MM-DD HH:mm:ss') : '-'}
        </Fact>
        {order.buyerMessage ? <Fact label={$t('text.remark')}>{order.buyerMessage}</Fact> : null}
        {issue ? (
          <View style={styles.fact}>
            <Label>{$t('text.outboundIssue')}</Label>
            <View style={styles.value}>
              <Txt style={type.body}>
                {`[${issue.categoryName ?? ''}]${issue.title ?? ''}(${issue.submitTime ?? ''})`}
              </Txt>
              <Press small onPress={() => onOpenWorkOrder(workOrderDTOS)} style={styles.link}>
                <Txt style={styles.linkText}>{$t('text.clickToView')}</Txt>
              </Press>
            </View>
          </View>
        ) : null}
      </View>

      {order.lastTrajectoryDesc ? (
        <View style={styles.track}>
          <Picture source={loadImage('truck')} fit="contain" tint={colors.textFaint} style={styles.truck} />
          <Txt style={styles.trackText}>
            {getTransfersTextByKey(order.lastTrajectoryDesc)}
            {order.lastTrajectoryTime ? ` (${order.lastTrajectoryTime})` : ''}
          </Txt>
        </View>
      ) : null}

      <View style={styles.buttons}>
        {parseFlag(order.canBePayFlag) ? (
          <Press
            disabled={cancelling}
            onPress={() =>
              navigationService.navigate('ConsolidationStep3', { orderId: order.id, directPayments: true })
            }
            style={[styles.button, styles.pay]}
          >
            <Txt style={styles.payText}>{$t('actions.pay')}</Txt>
          </Press>
        ) : null}
        {tailWaybillNoList.length ? (
          <Action
            text={$t('actions.tracking')}
            onPress={() =>
              navigationService.navigate('TailWaybillNoListLog', {
                expressNoList: tailWaybillNoList.join(','),
              })
            }
          />
        ) : null}
        {parseFlag(order.canBeCancelFlag) ? (
          <Action text={$t('actions.cancel')} disabled={cancelling} onPress={handleCancelOrder} />
        ) : null}
        <Action
          text={$t('actions.viewDetail')}
          onPress={() => navigationService.navigate('ParcelOrderDetail', { id: order.id })}
        />
      </View>
    </View>
  )
}

/**
 * Rendered only for orders whose pay flag isn't set. Such an order may be cancelled instead of
 * awaiting payment, so it then shows its status name in neutral colours, not the red "unpaid"
 * text.
 */
function UnpaidBadge({ order }: { order: ParcelOrder }) {
  const cancelled = isCancelled(order)
  return (
    <View style={[styles.badge, cancelled && styles.badgeCancelled]}>
      <Txt style={[styles.badgeText, cancelled && styles.badgeTextCancelled]}>
        {cancelled ? order.orderStatusName : $t('text.unpaid')}
      </Txt>
    </View>
  )
}

/**
 * Reads the language on render. English gets a wider column with a smaller font, and since each
 * row uses this component, the values stay aligned below one another.
 */
const Label = ({ children }: { children: string }) => (
  <Txt style={[styles.label, currentLanguage() === 'en' && styles.wide]}>{children}</Txt>
)

interface FactProps {
  label: string
  children?: string
  /**
   * Short text at the right edge, such as the amount, "x3" or a weight. Without it the value has
   * the row to itself.
   */
  figure?: string
  isAmount?: boolean
}

/**
 * The row stays even if the value is missing, so callers leave out optional facts themselves, as
 * they do for the remark and the tail waybill numbers.
 */
const Fact = ({ label, children, figure, isAmount }: FactProps) => (
  <View style={styles.fact}>
    <Label>{label}</Label>
    <View style={[styles.value, styles.pair]}>
      <Txt style={[type.body, styles.text]}>{children}</Txt>
      {figure ? <Txt style={isAmount ? styles.amount : styles.figure}>{figure}</Txt> : null}
    </View>
  </View>
)

/**
 * Everything except the text goes to Press, so `disabled` and `onPress` need no handling here.
 */
const Action = ({ text, ...press }: { text: string; disabled?: boolean; onPress: () => void }) => (
  <Press style={styles.button} {...press}>
    <Txt style={type.body}>{text}</Txt>
  </Press>
)

const styles = StyleSheet.create({
  card: {
    marginHorizontal: space.m,
    marginTop: space.m,
    padding: space.m,
    gap: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  headLabel: { ...type.caption, color: colors.textFaint },
  code: { ...type.strong, flexShrink: 1 },
  badge: {
    marginLeft: 'auto',
    paddingHorizontal: space.s,
    paddingVertical: tpx(1),
    borderWidth: 1,
    borderColor: '#FB4141',
    borderRadius: radius.s,
  },
  badgeCancelled: { borderColor: colors.line },
  badgeText: { fontSize: tpx(11), lineHeight: tpx(16), color: '#FB4141' },
  badgeTextCancelled: { color: colors.textSoft },
  facts: { gap: space.s, padding: space.m, borderRadius: radius.m, backgroundColor: colors.field },
  fact: { flexDirection: 'row', alignItems: 'baseline', gap: space.m },
  label: { ...type.body, fontSize: tpx(13), width: tpx(84), color: colors.textFaint },
  // The width fits "Collection Warehouse" on one line.
  wide: { width: tpx(122), fontSize: tpx(12) },
  value: { flex: 1, minWidth: 0 },
  // Figures move to a line of their own, so that a long name isn't truncated.
  pair: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.m },
  text: { flexShrink: 1, minWidth: 0 },
  figure: { ...type.body, marginLeft: 'auto', color: colors.textSoft },
  amount: { ...type.title, marginLeft: 'auto', fontWeight: '700' },
  link: { alignSelf: 'flex-start' },
  linkText: { ...type.body, color: colors.accent },
  track: { flexDirection: 'row', gap: space.s },
  truck: { width: tpx(16), height: tpx(18) },
  trackText: { ...type.caption, flex: 1, color: colors.textFaint },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: tpx(9) },
  button: {
    minWidth: tpx(72),
    height: tpx(36),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: '#dfdfdf',
    borderRadius: radius.pill,
  },
  pay: { borderWidth: 0, backgroundColor: '#ff722c' },
  payText: { ...type.strong, color: colors.onAccent },
})
