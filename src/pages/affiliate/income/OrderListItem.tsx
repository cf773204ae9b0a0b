/*
 * Renders one order as a card with its number, state, product, payment and commission. The card
 * compares its month with that of the previous order in `dataList` and starts a new group when
 * they differ, so its look depends on its neighbour as well as on its own order. The member's own
 * orders and those of others share the layout but differ in the buyer line, the price label and
 * the settlement text.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { withScheme } from '@/base/withScheme'
import { CopyButton } from '@/components/CopyButton'
import { Picture } from '@/components/Picture'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { DistributionOrder } from '@/services/mallApi/types'

import { sources } from './orderQuery'

/**
 * Maps `settledStatus` to the last part of a translation key under `common.orderState`. The codes
 * 21, 22 and 28 are also the tab values in `settlementTabs`, so the two lists have to agree.
 */
const states: Record<string, string> = {
  12: 'payed',
  13: 'closing',
  14: 'confirmingReceipt',
  20: 'unsettled',
  21: 'toBeSettled',
  22: 'settled',
  28: 'expired',
}
/**
 * Has to match the 'settled' key in `states`, as it decides which commission is shown.
 */
const settled = 22

/**
 * Takes the first seven characters, so a time that starts with "YYYY-MM-DD" gives "YYYY-MM".
 * Without a paid time the result is an empty string, and neighbouring orders without one fall into
 * the same group.
 */
const monthOf = (order?: DistributionOrder) => (order?.paidTime ?? '').slice(0, 7)

/** Returns the URL of an image's thumbnail, which the marketplaces' image service creates. */
const thumbnail = (address: string) => `${withScheme(address)}?imageMogr2/thumbnail/300x/auto-orient`

interface OrderListItemProps {
  item: DistributionOrder
  index: number
  /**
   * The whole list in display order, with `item` at `index`. It is needed to look up the previous
   * order.
   */
  dataList: DistributionOrder[]
}

/** An order and its commission. Orders of the same month are shown as one group. */
export function OrderListItem({ item, index, dataList }: OrderListItemProps) {
  // The first row has no predecessor, so it starts a group without a comparison. Only direct
  // neighbours are compared: a month that appears again further down starts another group.
  const isFirstOfMonth = index === 0 || monthOf(item) !== monthOf(dataList[index - 1])
  // The codes are compared as strings, so a numeric `orderSource` matches too. An unknown
  // marketplace gives `undefined`, and the card falls back to a default icon.
  const source = sources.find(({ code }) => code === String(item.orderSource))
  const isOwn = String(item.orderCategory) === '1'
  // A status without an entry gives `undefined`, which leaves the state text empty instead of
  // showing a missing translation.
  const state = states[String(item.settledStatus)]
  // The estimate applies until the order is settled. With an estimate of 3.50 and a settled profit
  // of 3.20, status 21 shows 3.50 and status 22 shows 3.20.
  const commission = Number(item.settledStatus) === settled ? item.settledProfit : item.estProfit
  // Prefers the promoter's account and uses the buyer's only if there is none. The line is left
  // out for the member's own orders.
  const person = item.promoterAcc
    ? `${$t('order.relationNickname')} ${item.promoterAcc}`
    : `${$t('order.nickname')} ${item.buyerAcc ?? ''}`

  return (
    <View style={[styles.card, isFirstOfMonth ? styles.first : styles.next]}>
      <View style={styles.head}>
        <Picture source={loadImage(source?.icon ?? 'importIconTb')} style={styles.icon} />
        <Txt numberOfLines={1} style={styles.number}>
          {$t('order.taoBaoOrderNo')} {item.orderNo}
        </Txt>
        {item.orderNo ? (
          <CopyButton text={item.orderNo} of={$t('order.taoBaoOrderNo')} doneKey="messages.copySuccess" />
        ) : null}
        <Txt style={styles.state}>{state ? $t(`common.orderState.${state}`) : ''}</Txt>
      </View>
      <View style={styles.body}>
        <View style={styles.frame}>
          {item.itemImg ? <Picture source={thumbnail(item.itemImg)} style={styles.picture} /> : null}
        </View>
        <View style={styles.facts}>
          <Txt numberOfLines={2} style={type.strong}>
            {item.itemTitle}
          </Txt>
          {isOwn ? null : <Txt style={styles.soft}>{person}</Txt>}
          {Number(item.payPrice) ? (
            <Txt style={type.body}>
              {isOwn ? '' : `${$t('order.paymentAmount')} `}¥{item.payPrice}
            </Txt>
          ) : null}
          <Txt style={styles.time}>
            {$t('waitForPredictionOrderComp.createTime')} {item.paidTime}
          </Txt>
        </View>
      </View>
      <View style={styles.foot}>
        <Txt style={styles.soft}>{settlementText(item, isOwn)}</Txt>
        <Txt style={styles.income}>
          {$t('goods.refund')}
          {commission}
        </Txt>
      </View>
    </View>
  )
}

/**
 * Own orders show when they were settled, others show their billing cycle. A missing value gives
 * an empty text, and so does a billing cycle of 0, "0" or anything that is not a number.
 */
function settlementText({ settledTime, billingCycle }: DistributionOrder, isOwn: boolean) {
  if (isOwn) return settledTime ? `${$t('order.settledTime')} ${settledTime}` : ''
  return Number(billingCycle) ? $t('order.billingCycleText', { billingCycle }) : ''
}

/**
 * Cards have no vertical margin except above the first of a month. Together with its rounded top
 * corners and the thin line above the following cards, this makes a month look like one block.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: space.m, padding: space.l, gap: space.m, backgroundColor: colors.surface },
  first: { marginTop: tpx(12), borderTopLeftRadius: radius.l, borderTopRightRadius: radius.l },
  next: { borderTopWidth: 1, borderTopColor: colors.line },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  icon: { width: tpx(16), height: tpx(16) },
  number: { ...type.caption, flexShrink: 1 },
  state: { ...type.caption, marginLeft: 'auto', color: colors.accent },
  body: { flexDirection: 'row', gap: space.m },
  frame: {
    width: tpx(99),
    height: tpx(99),
    borderRadius: radius.m,
    overflow: 'hidden',
    backgroundColor: colors.field,
  },
  picture: { width: '100%', height: '100%' },
  facts: { flex: 1, gap: space.xs },
  soft: { ...type.caption, color: colors.textSoft },
  time: {
    ...type.caption,
    marginTop: 'auto',
    padding: space.xs,
    borderRadius: radius.s,
    color: colors.textSoft,
    backgroundColor: colors.field,
  },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  income: { ...type.strong, color: colors.price },
})
