/*
 * Draws one purchase request as a card and offers the actions that its data allow. A pending
 * request can be cancelled: the chosen reason goes from `promptCancelReason` through `close` to
 * `closeRequest`, and `useRecordUpdate` tracks the progress. Express number, payment link and
 * freight voucher each get a button when the request has the value for it.
 */
import { View } from 'react-native'

import { CopyButton } from '@/components/CopyButton'
import { Card } from '@/components/rows/Card'
import { type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { CardButton } from '@/pages/purchase/orders/OrderParts'
import type { WaitPayOrder } from '@/services/mallApi/types'
import { copyText } from '@/utils/copyText'
import { useCurrencyRate } from '@/utils/currency'
import { backendText, transferLocaleTextFn } from '@/utils/localeText'
import { showAlert } from '@/utils/messages'

import { promptCancelReason } from './cancelReasons'
import { CardButtons, CardHead, CardItem, CardNotes, cardStyles, CreateTime } from './CardParts'
import { closeRequest, isPending } from './closeRequest'
import { platformTabs } from './orderTabs'
import { showCancelResult, useRecordUpdate } from './useRecordUpdate'

/**
 * `orderSourceIdx` must be a valid index of `platformTabs`, because the card reads the icon at
 * that position without a check. The same index goes to `closeRequest`, which uses it to find the
 * marketplace code.
 */
interface WaitPayGoodsItemProps {
  options: WaitPayOrder
  /** Index of the marketplace's tab. */
  orderSourceIdx: number
  /**
   * Handed to `useRecordUpdate` together with the request, as the way to reload the list.
   */
  onRefreshList: () => void
  /**
   * Receives the whole request, not just its voucher link.
   */
  onOpenFreightDeduct: (request: WaitPayOrder) => void
}

/** A purchase request in the list of all marketplaces. */
export function WaitPayGoodsItem({
  options: request,
  orderSourceIdx,
  onRefreshList,
  onOpenFreightDeduct,
}: WaitPayGoodsItemProps) {
  const { orderNo, statusName, waitPayMoney, waitPayLink, logisticsNum } = request
  // True for status 0, whether it is a number or text. It controls the cancel button and, together
  // with `waitPayLink`, the button that copies the payment link.
  const isOpen = isPending(request)
  const { getCurrencySymbol, convertAmount } = useCurrencyRate()
  // `isClosing` disables the cancel button, so a second cancellation can't be started from it
  // meanwhile.
  const [isClosing, update] = useRecordUpdate(request, onRefreshList)

  // `promptCancelReason` also passes whether "other" was chosen, but this callback ignores it. The
  // translated reason is sent as the remark in each case, without a dialog for free text.
  const close = (remark: string) =>
    void update(() => closeRequest(request, orderSourceIdx, remark), showCancelResult)
  // The button that calls this is drawn only if `logisticsNum` is set, which is what
  // `logisticsNum!` relies on.
  const showExpressNumber = () =>
    showAlert($t('common.expressNumber'), logisticsNum, [
      { text: $t('actions.cancel'), style: 'cancel' },
      { text: $t('actions.copy'), onPress: () => void copyText(logisticsNum!, 'text.copySuccess') },
    ])

  // The handwork icon is a fallback for requests without a picture whose `handWork` is 1. An
  // amount that is zero or unreadable shows as `--.--`, so it is not mistaken for a price. Without
  // a `statusName`, the card ends with a disabled button that serves as a label.
  return (
    <Card>
      <View style={cardStyles.body}>
        <CardHead icon={platformTabs[orderSourceIdx].icon} state={backendText(statusName)} isOpen={isOpen}>
          <View style={cardStyles.number}>
            <Txt numberOfLines={1} style={cardStyles.faint}>
              {`${$t('taobaoOrderSubmit.orderNumber')} ${orderNo || '---'}`}
            </Txt>
            {orderNo ? (
              <CopyButton
                text={orderNo}
                of={$t('taobaoOrderSubmit.orderNumber')}
                doneKey="text.copySuccess"
              />
            ) : null}
          </View>
        </CardHead>
        <CardItem
          picture={
            request.itemPic || (Number(request.handWork) === 1 ? loadImage('handworkIcon') : undefined)
          }
          title={transferLocaleTextFn(request.itemTitle)}
        >
          <Txt style={type.strong}>
            {`${getCurrencySymbol()}${Number(waitPayMoney) ? convertAmount(waitPayMoney) : '--.--'}`}
          </Txt>
          <CreateTime time={request.createTime} />
        </CardItem>
        <CardNotes remark={backendText(request.reason) || request.remark} />
      </View>
      <CardButtons>
        {isOpen ? (
          <CardButton
            text={$t('common.cancelOrder')}
            disabled={isClosing}
            onPress={() => promptCancelReason(close)}
          />
        ) : null}
        {logisticsNum ? <CardButton text={$t('common.expressNumber')} onPress={showExpressNumber} /> : null}
        {isOpen && waitPayLink ? (
          <CardButton
            text={$t('WaitPay.copyPaymentLink')}
            onPress={() => void copyText(waitPayLink, 'text.copySuccess')}
          />
        ) : null}
        {request.freightDeductLink ? (
          <CardButton
            text={`${$t('WaitPay.freightDeductionVoucher')}:¥${request.freight ?? ''}`}
            onPress={() => onOpenFreightDeduct(request)}
          />
        ) : null}
        {statusName ? null : <CardButton disabled text={$t('WaitPay.submitPayment')} onPress={() => {}} />}
      </CardButtons>
    </Card>
  )
}
