/*
 * Offers payment and cancellation for one purchase order and runs the cancellation. A preset
 * reason goes straight to `send`, while the "other" reason is first kept in state, which opens a
 * dialog for free text that then ends in `send` too. The request runs through `useRecordUpdate`,
 * whose busy flag blocks both buttons, while a payment in progress blocks cancelling.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'

import { colors, radius, space, type } from '@/components/style'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'
import { CenterDialog } from '@/pages/account/CenterDialog'
import type { Market } from '@/pages/goods/market'
import { CardButton } from '@/pages/purchase/orders/OrderParts'
import { notifyOrdersChanged, usePaying } from '@/pages/purchase/payments'
import { confirmAndPay, showCancelError } from '@/pages/purchase/purchaseActions'
import type { ApiResponse } from '@/services/response'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

import { promptCancelReason } from './cancelReasons'
import { CardButtons } from './CardParts'
import { showCancelResult, useRecordUpdate } from './useRecordUpdate'

/**
 * A refused cancellation arrives here as a reply with `success` unset, not as an exception, so the
 * choice between result and error message depends on that flag.
 */
const showCancelResponse = (reply: ApiResponse) =>
  reply.success ? showCancelResult(reply) : showCancelError(reply)

interface OrderButtonsProps {
  order: TbGlobalPurchaseOrder
  market: Market
  canPay: boolean
  canCancel: boolean
  cancel: (reason: string, remark: string) => Promise<ApiResponse>
}

/** Buttons to pay or cancel a purchase order. */
export function OrderButtons({ order, market, canPay, canCancel, cancel }: OrderButtonsProps) {
  const isPaying = usePaying(order)
  const [isCancelling, update] = useRecordUpdate(order, notifyOrdersChanged)
  // Holds the translated "other" reason while the dialog is open. `undefined` means closed, so no
  // separate visibility flag is needed.
  const [otherReason, setOtherReason] = useState<string>()
  // This return has to stay below the hooks: React needs the same hooks on every render, even when
  // the flags change.
  if (!canPay && !canCancel) return null

  // A blank remark is replaced by the reason: `send('Other', '  ')` calls `cancel('Other',
  // 'Other')`.
  const send = (reason: string, remark = '') =>
    void update(() => cancel(reason, remark.trim() || reason), showCancelResponse)
  return (
    <CardButtons>
      {canCancel ? (
        <CardButton
          text={$t('common.cancelOrder')}
          disabled={isPaying || isCancelling}
          onPress={() =>
            promptCancelReason((reason, isOther) => (isOther ? setOtherReason(reason) : send(reason)))
          }
        />
      ) : null}
      {canPay ? (
        <CardButton
          main
          text={$t(isPaying ? 'orderList.paying' : 'common.payOrder')}
          busy={isPaying}
          disabled={isCancelling}
          onPress={() => confirmAndPay(order, market)}
        />
      ) : null}
      <OtherReasonDialog
        visible={otherReason !== undefined}
        onClose={() => setOtherReason(undefined)}
        onConfirm={(text) => send(otherReason!, text)}
      />
    </CardButtons>
  )
}

interface OtherReasonDialogProps {
  visible: boolean
  onClose: () => void
  onConfirm: (text: string) => void
}

function OtherReasonDialog({ visible, onClose, onConfirm }: OtherReasonDialogProps) {
  const [text, setText] = useState('')
  // Used for dismissal, which discards the text. Confirming skips this function.
  const close = () => {
    setText('')
    onClose()
  }
  return (
    <CenterDialog
      visible={visible}
      title={$t('common.enterCancelOrderReason')}
      confirmText={$t('actions.sure')}
      onCancel={close}
      onConfirm={() => {
        // Keeps the entered reason for a retry, in case the cancellation fails.
        onClose()
        // `onConfirm` still holds the reason from the current render, although `onClose` has just
        // set the state to `undefined`. That is why the parent may use `otherReason!`.
        onConfirm(text)
      }}
    >
      <TxtInput
        autoFocus
        multiline
        value={text}
        onChangeText={setText}
        maxLength={200}
        placeholder={$t('common.enterCancelOrderReason')}
        textAlignVertical="top"
        style={styles.field}
      />
    </CenterDialog>
  )
}

/**
 * The height covers three lines of text plus the padding above and below, as React Native counts
 * padding as part of `height`.
 */
const styles = StyleSheet.create({
  field: {
    ...type.body,
    height: type.body.lineHeight * 3 + space.m * 2,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
})
