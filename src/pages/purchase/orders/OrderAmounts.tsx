/*
 * Shows the total and the number of one purchase order, with two groups of extra rows that open
 * separately. Pressing the total row shows or hides the price breakdown above it, and the toggle
 * at the end does the same for the purchase number and the creation time. The amounts are
 * formatted by `money` from `useFen`, and the total comes from `totalOfOrder` instead of being
 * added up from the rows shown here.
 */
import { useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { CopyButton } from '@/components/CopyButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { LabelRow } from '@/components/rows/LabelRow'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { useFen } from '@/pages/goods/useFen'
import type { TbGlobalPurchaseOrder } from '@/services/mallApi/types'

import { totalOfOrder } from './orderMoney'

/** The costs and numbers of an order, with details that can be expanded. */
export function OrderAmounts({ order }: { order: TbGlobalPurchaseOrder }) {
  const { money } = useFen()
  // Both groups start closed and have their own state, so opening one leaves the other as it is.
  const [showsPrices, setShowsPrices] = useState(false)
  const [showsMore, setShowsMore] = useState(false)
  // `commissionFee` decides whether its row exists: `Number` turns a missing fee into NaN and '0'
  // into 0, both falsy, so there is no row, while a fee of '150' gets one, with a rate of 0% if
  // none is set.
  const { orderId, purchaseId, commissionFee } = order
  return (
    <View style={styles.block}>
      {showsPrices ? (
        <>
          <LabelRow label={$t('orderDetail.productTotal')}>{money(order.orderMoney)}</LabelRow>
          <LabelRow label={$t('orderDetail.shippingFee')}>{money(order.shippingFee)}</LabelRow>
          <LabelRow label={$t('orderDetail.storeDiscount')}>
            {`${$t('orderDetail.minus')}${money(order.difference)}`}
          </LabelRow>
          {Number(commissionFee) ? (
            <LabelRow label={$t('text.commissionLabel')}>
              {`${money(commissionFee)}(${order.commissionRate ?? 0}%)`}
            </LabelRow>
          ) : null}
        </>
      ) : null}
      <Press
        still
        aria-expanded={showsPrices}
        onPress={() => setShowsPrices(!showsPrices)}
        style={styles.total}
      >
        <Txt style={type.strong}>{$t('orderDetail.totalPayment')}</Txt>
        <Arrow up={showsPrices} />
        <Txt style={styles.sum}>{money(totalOfOrder(order))}</Txt>
      </Press>
      <LabelRow
        label={$t('orderDetail.orderNumber')}
        after={
          <CopyButton
            text={String(orderId ?? '')}
            of={$t('orderDetail.orderNumber')}
            doneKey="messages.copySuccess"
          />
        }
      >
        {String(orderId ?? '')}
      </LabelRow>
      {showsMore ? (
        <>
          <LabelRow label={$t('orderDetail.purchaseOrderNumber')}>{String(purchaseId)}</LabelRow>
          <LabelRow label={$t('orderDetail.createTime')}>{order.createTime ?? ''}</LabelRow>
        </>
      ) : null}
      <Toggle isOpen={showsMore} onPress={() => setShowsMore(!showsMore)}>
        {$t(showsMore ? 'orderDetail.collapseOrderInfo' : 'orderDetail.expandOrderInfo')}
      </Toggle>
    </View>
  )
}

/**
 * Takes the same boolean as `aria-expanded` on the row around it, so the picture and the announced
 * state agree.
 */
const Arrow = ({ up }: { up: boolean }) => (
  <Picture source={loadImage(up ? 'arrowUp' : 'arrowDown')} fit="contain" style={styles.arrow} />
)

/**
 * Keeps no state of its own: the parent must flip `isOpen` in `onPress` and pass the text that
 * fits the new state.
 */
const Toggle = ({
  isOpen,
  onPress,
  children,
}: {
  isOpen: boolean
  onPress: () => void
  children: ReactNode
}) => (
  <Press aria-expanded={isOpen} onPress={onPress} style={styles.toggle}>
    <Txt style={styles.faint}>{children}</Txt>
    <Arrow up={isOpen} />
  </Press>
)

/**
 * `sum` takes up the rest of the total row, which keeps the label and the arrow together on the
 * left and the amount at the right edge.
 */
const styles = StyleSheet.create({
  block: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.line },
  total: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touchTarget },
  sum: { ...type.subtitle, flex: 1, textAlign: 'right' },
  arrow: { width: tpx(12), height: tpx(12) },
  toggle: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    minHeight: touchTarget,
  },
  faint: { ...type.caption, color: colors.textFaint },
})
