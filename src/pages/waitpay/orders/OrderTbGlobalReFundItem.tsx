/*
 * Draws one Taobao refund as a card with supplier, item, amount, state and notes. It changes
 * nothing itself: the refund rules supply the state's text and highlight, and opening the refund
 * is left to the caller.
 */
import { division } from '@/base/decimal'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { CardButton } from '@/pages/purchase/orders/OrderParts'
import { isRefundOpen, refundStateText } from '@/pages/purchase/refund/refundRules'
import type { TbGlobalRefundListRow } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { CardButtons, CardHead, CardItem, CardNotes, cardStyles, CreateTime } from './CardParts'

/**
 * `onClick` serves both the card's body and its "view" button.
 */
interface OrderTbGlobalReFundItemProps {
  options: TbGlobalRefundListRow
  onClick: () => void
}

/** A Taobao refund in the list of all marketplaces. */
export function OrderTbGlobalReFundItem({ options: refund, onClick }: OrderTbGlobalReFundItemProps) {
  // `refundFee` is in hundredths of the amount shown, so 1250 stands for 12.5 yuan. A zero, empty
  // or unreadable fee appears as `--` instead of an amount.
  const { refundFee, refundStatus } = refund
  // An empty text leaves out the state line altogether. The accent colour is chosen from the raw
  // `refundStatus`, not from this text.
  const state = refundStateText(refundStatus)
  return (
    <Card>
      <Press still onPress={onClick} style={cardStyles.body}>
        <CardHead icon="tbIcon">
          <Txt numberOfLines={1} style={type.strong}>
            {getTransfersTextByKey(refund.supplierNick) || '---'}
          </Txt>
        </CardHead>
        <CardItem picture={refund.itemImageUrl} title={getTransfersTextByKey(refund.itemTitle)}>
          <CreateTime time={refund.createTime} />
          <Txt style={type.strong}>
            {`${$t('common.refund')}：¥${Number(refundFee) ? division(refundFee, 100) : '--'}`}
            <Txt style={cardStyles.faint}>{` x${refund.quantity ?? 0}`}</Txt>
          </Txt>
        </CardItem>
        {state ? (
          <Txt style={[type.strong, isRefundOpen(refundStatus) && { color: colors.accent }]}>{state}</Txt>
        ) : null}
        <CardNotes remark={refund.orderRemark} reply={refund.remark} />
      </Press>
      <CardButtons>
        <CardButton text={$t('text.view')} onPress={onClick} />
      </CardButtons>
    </Card>
  )
}
