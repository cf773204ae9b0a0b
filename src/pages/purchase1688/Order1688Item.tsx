/*
 * Draws a 1688 order as a card: the numbers and the state at the top, then the goods, the total
 * and the remarks. This part is a single press area that calls `onClick`. `children` follow
 * outside of it, so pressing a caller's button doesn't open the order as well.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { parseList } from '@/base/json'
import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { useFen } from '@/pages/goods/useFen'
import type { AlibabaPurchaseOrder } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'

/** Returns the member's remark, which is stored with the first line. */
function remarkOf({ goodInfo }: AlibabaPurchaseOrder): string {
  // Only the first entry counts: entries with the remarks "Blue" and "Red" give "Blue". `?.`
  // covers an empty list, and the type check below turns a remark that isn't text into an empty
  // string.
  const remark = parseList<{ orderRemark?: unknown }>(goodInfo)[0]?.orderRemark
  return typeof remark === 'string' ? remark : ''
}

interface Order1688ItemProps {
  options: AlibabaPurchaseOrder
  /**
   * Called for a press anywhere on the order except on `children`.
   */
  onClick: () => void
  /** The actions below the order. */
  children?: ReactNode
}

/** A 1688 order in a list. */
export function Order1688Item({ options: order, onClick, children }: Order1688ItemProps) {
  // `symbol` is used for lines without an amount, which show it with dashes. Number turns a
  // missing amount into NaN and "0" into 0, and both count as no amount.
  const { money, symbol } = useFen()
  // The default lets an order without lines render with no goods instead of failing in `map`.
  const { orderId, outerOrderId, payTime, warehouseName, shippingFee, remark, detailResults = [] } = order
  // Combines the member's own remark with the reply to it, each under its label. Empty ones are
  // filtered out, so a single remark has no stray space, and an order with neither gets no line at
  // all.
  const notes = [
    remarkOf(order) && `${$t('common.remark')}: ${remarkOf(order)}`,
    remark && `${$t('common.refundBackendReply')}: ${remark}`,
  ].filter(Boolean)
  // The state is highlighted until there is a payment time. The creation time and the total appear
  // together or, without orderCreateTime, not at all. The shipping fee is named in front of the
  // total only if it isn't zero.
  return (
    <Card>
      <Press still onPress={onClick} style={styles.order}>
        <View style={styles.head}>
          <Picture source={loadImage('importIcon1688')} fit="contain" style={styles.icon} />
          <View style={styles.free}>
            <Txt style={styles.number}>{`${$t('common.purchaseOrderId')} ${orderId || '---'}`}</Txt>
            <Txt style={styles.number}>{`${$t('common.1688OrderNumber')} ${outerOrderId || '---'}`}</Txt>
          </View>
          <View style={styles.state}>
            <Txt style={[styles.stateText, !payTime && styles.open]}>
              {getTransfersTextByKey(order.orderStatusName)}
            </Txt>
            <Txt style={styles.faint}>{$t('common.deliverTo')}</Txt>
            <Txt numberOfLines={1} style={styles.faint}>
              {getTransfersTextByKey(warehouseName) || '--'}
            </Txt>
          </View>
        </View>
        {detailResults.map(({ image, title, purchaseMoney, quantity, spec }, index) => (
          <View key={index} style={styles.line}>
            <Picture source={image} style={styles.picture} />
            <View style={styles.free}>
              <Txt numberOfLines={2} style={type.body}>
                {getTransfersTextByKey(title)}
              </Txt>
              {spec ? <Txt style={styles.faint}>{getTransfersTextByKey(spec)}</Txt> : null}
            </View>
            <View style={styles.figures}>
              <Txt style={type.strong}>{Number(purchaseMoney) ? money(purchaseMoney) : `${symbol}--.--`}</Txt>
              <Txt style={styles.faint}>{`x${quantity ?? 0}`}</Txt>
            </View>
          </View>
        ))}
        {order.orderCreateTime ? (
          <>
            <Txt style={styles.faint}>
              {`${$t('waitForPredictionOrderComp.createTime')} ${order.orderCreateTime}`}
            </Txt>
            <Txt style={styles.total}>
              {Number(shippingFee) ? `${$t('text.chinaShippingFee')} ${money(shippingFee)}, ` : ''}
              {`${$t('common.total')} `}
              <Txt style={type.strong}>{money(order.purchaseMoney)}</Txt>
            </Txt>
          </>
        ) : null}
        {notes.length ? <Txt style={styles.faint}>{notes.join(' ')}</Txt> : null}
      </Press>
      {children}
    </Card>
  )
}

/**
 * The maximum width of `state` keeps a long status or warehouse name from squeezing out the order
 * numbers, which take the remaining width through `free`.
 */
const styles = StyleSheet.create({
  order: { gap: space.s, paddingVertical: space.s },
  head: { flexDirection: 'row', gap: space.s },
  icon: { width: tpx(24), height: tpx(24) },
  free: { flex: 1, gap: tpx(2) },
  state: { alignItems: 'flex-end', maxWidth: '42%' },
  stateText: { ...type.strong, textAlign: 'right' },
  open: { color: colors.accent },
  number: { ...type.caption, fontSize: tpx(11), color: colors.textFaint },
  faint: { ...type.caption, color: colors.textFaint },
  line: { flexDirection: 'row', gap: space.m },
  picture: { width: tpx(64), height: tpx(64), borderRadius: radius.m, backgroundColor: colors.field },
  figures: { alignItems: 'flex-end' },
  total: { ...type.body, textAlign: 'right' },
})
