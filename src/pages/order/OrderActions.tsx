import { Platform, StyleSheet } from 'react-native'

import { parseFlag } from '@/base/json'
import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { cancelOrder, notifyListsChangedLater } from '@/pages/parcels/shippingOrder'
import { waitsForTaobao } from '@/pages/payment/payRules'
import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { Id, ParcelOrder } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { showError } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { openNaiveOrUmp } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { openTracking } from './openTracking'

const canBeFinished = ({ saleOrderStatus }: Partial<ParcelOrder>) => [1, 2].includes(Number(saleOrderStatus))
const canBeReceived = ({ orderState }: Partial<ParcelOrder>) => [2, 3].includes(Number(orderState))

interface OrderActionsProps {
  id?: Id
  order: ParcelOrder
  onChanged: () => Promise<void>
  /** The check of the screen, since this component unmounts while the changed order is loading. */
  isScreenActive: () => boolean
}

/** The actions that are available for the order. */
export function OrderActions({ id, order, onChanged, isScreenActive }: OrderActionsProps) {
  const [isBusy, run] = useBusy()

  const change = (send: () => Promise<ApiResponse<unknown>>) =>
    run(async () => {
      try {
        const reply = await send()
        if (!reply?.success) showError(reply, 'common.operationFailed')
      } catch (error) {
        showError(error)
      }
      // Reloads the list of orders if the member has opened it before it reflected the change.
      notifyListsChangedLater(() => !isScreenActive())
      // Reloads the order after an error, too: the action may have taken effect, or the order may have been changed on
      // another device.
      if (isScreenActive()) await onChanged()
    })
  /**
   * Sends an action. After a lost response, reloads the order: the action has succeeded if the order no longer offers
   * it.
   */
  const sendAction = (send: () => Promise<ApiResponse>, isOffered: (current: ParcelOrder) => boolean) =>
    sendOrVerify(send, async () => {
      const { data } = await mainApi.getParceOrderDetailInfo({ id: order.id }, { quiet: true })
      return Boolean(data) && !isOffered(data!)
    })
  const confirm = (key: string, send: () => Promise<ApiResponse<unknown>>) => () =>
    showAlert($t(`parcelOrderDetail.${key}`), '', [
      { text: $t('common.cancel'), style: 'cancel' },
      { text: $t('common.confirm'), onPress: () => change(send) },
    ])

  const openPayPage = () =>
    navigationService.navigate('ConsolidationStep3', { orderId: id, directPayments: true })

  return (
    <StickyFooter style={styles.bar}>
      {parseFlag(order.canBeCancelFlag) ? (
        <Action
          name="cancelCollection"
          disabled={isBusy}
          onPress={confirm('confirmCancelOrder', () => cancelOrder(order))}
        />
      ) : null}
      {parseFlag(order.canBePayFlag) ? (
        <Action name="payOrder" solid disabled={isBusy} onPress={openPayPage} />
      ) : null}
      {waitsForTaobao(order) ? (
        <Action text={$t('messages.taobaoPaymentSteps')} disabled={isBusy} onPress={openPayPage} />
      ) : null}
      {canBeFinished(order) ? (
        <Action
          name="completeOrder"
          solid
          disabled={isBusy}
          onPress={confirm('confirmFinishOrder', () =>
            sendAction(() => mainApi.finishOrder({ id: order.id }), canBeFinished),
          )}
        />
      ) : null}
      {canBeReceived(order) ? (
        <Action
          name="confirmReceive"
          solid
          disabled={isBusy}
          onPress={confirm('confirmReceive', () =>
            sendAction(
              () => mainApi.confirmReceive({ param: { dealerOrderPrimaryId: order.id } }),
              canBeReceived,
            ),
          )}
        />
      ) : null}
      {order.trajectoryInfo ? (
        <Action
          name="viewLogistics"
          // The mini program for tracking doesn't exist on the web.
          onPress={() =>
            Platform.OS === 'web'
              ? openTracking(order)
              : openNaiveOrUmp({ value: `/pages/collectiveTransport/orderDetailsExpress?id=${id}` })
          }
        />
      ) : null}
    </StickyFooter>
  )
}

interface ActionProps {
  name?: string
  text?: string
  solid?: boolean
  disabled?: boolean
  onPress: () => void
}

const Action = ({ name, text = $t(`parcelOrderDetail.${name}`), solid, ...press }: ActionProps) => (
  <Press style={[styles.button, solid && styles.solid]} {...press}>
    <Txt style={[styles.text, solid && styles.solidText]}>{text}</Txt>
  </Press>
)

const styles = StyleSheet.create({
  bar: { flexWrap: 'wrap', justifyContent: 'flex-end', gap: tpx(6), paddingHorizontal: space.m },
  button: {
    minHeight: tpx(40),
    justifyContent: 'center',
    // Three buttons must fit in a row.
    paddingHorizontal: tpx(8),
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.pill,
  },
  text: { ...type.body, fontSize: tpx(13) },
  solid: { borderColor: colors.accent, backgroundColor: colors.accent },
  solidText: { fontWeight: '600', color: colors.onAccent },
})
