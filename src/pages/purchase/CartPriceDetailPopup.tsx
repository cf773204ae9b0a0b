/*
 * Breaks the price of the selected lines down in a sheet that the parent opens through `ref`. The
 * total and the commission come from `price`, the cards of the shops from `priceInfo`, and the
 * lines without a price get a warning card of their own at the end. The sheet calculates no
 * prices; it formats the amounts it is given, so the parent must derive all three from the same
 * state to keep them consistent.
 */
import { useDeferredValue, type Ref } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import type { Amount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Picture } from '@/components/Picture'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { lineKey, specText, type PurchaseLine } from '@/pages/goods/lines'
import { commissionOf, totalOf, type OrderPreview } from '@/pages/goods/preview'
import { useFen } from '@/pages/goods/useFen'
import { getTransfersTextByKey } from '@/services/translation'

import type { PricedShop } from './cartPrices'

export interface CartPriceDetailPopupProps {
  /**
   * The sheet has no prop for being open; the parent calls `open` on this handle.
   */
  ref: Ref<PopupHandle>
  /** Price of the selected lines; `undefined` while it is unknown. */
  price?: OrderPreview
  /**
   * Lists shops in the order of their cards. Each has an `entry` with the fees and the `goods`
   * with their quantities.
   */
  priceInfo: PricedShop[]
  /** Selected lines without a price. */
  errItems: PurchaseLine[]
}

/**
 * Enough for the first view of the sheet while it opens, without holding up the animation with a
 * long list.
 */
const initialShopCount = 5

/** The price of the selected lines, shop by shop. */
export function CartPriceDetailPopup({ ref, price, priceInfo, errItems }: CartPriceDetailPopupProps) {
  const { symbol, amount } = useFen()
  // Puts a space between symbol and amount. The same function is passed to `Shops`, so all amounts
  // in the sheet look alike.
  const money = (fen: Amount) => `${symbol} ${amount(fen)}`
  // Without a price there is no commission either, so its row is left out while the total shows a
  // dash.
  const commission = price && commissionOf(price)
  return (
    <TitledSheet ref={ref} title={$t('actions.viewDetail')} height="80%" showCloseButton>
      <ScrollView contentContainerStyle={styles.content}>
        <LabelRow label={$t('goods.totalPrice')} strong>
          {price ? money(totalOf(price)) : '-'}
        </LabelRow>
        {commission ? (
          <LabelRow label={$t('text.commissionLabelInclude')}>{money(commission.fee)}</LabelRow>
        ) : null}
        <Shops prices={priceInfo} money={money} />
        {errItems.length ? (
          <Card style={styles.card}>
            <View style={styles.warning}>
              <Picture source={loadImage('info')} tint={colors.danger} fit="contain" style={styles.icon} />
              <Txt style={styles.warningText}>{`${$t('text.unCanOrderGoods')} ${errItems.length}`}</Txt>
            </View>
            {errItems.map((line) => (
              <Goods key={lineKey(line)} line={line} quantity={line.quantity} />
            ))}
          </Card>
        ) : null}
      </ScrollView>
    </TitledSheet>
  )
}

interface ShopsProps {
  prices: PricedShop[]
  money: (fen: Amount) => string
}

/** Renders only the first shops until the sheet has opened: there may be hundreds of goods. */
function Shops({ prices, money }: ShopsProps) {
  // The second argument is the value for the first render; React then renders the full list in the
  // background. With 40 shops, 5 cards appear first and 40 afterwards, while with 3 shops the
  // slice already holds them all. Later changes of `prices` are deferred as well, so the cards may
  // briefly lag behind the total above them.
  const rendered = useDeferredValue(prices, prices.slice(0, initialShopCount))
  // The position is the key, so the cards must not hold state of their own: after a change another
  // shop may take over the same card. A fee that is missing gets no row, rather than a row with 0.
  return rendered.map(({ entry, goods }, index) => (
    <Card key={index} style={styles.card}>
      <Txt style={type.strong}>{getTransfersTextByKey(entry.nick ?? '')}</Txt>
      {goods.map(({ line, quantity }) => (
        <Goods key={lineKey(line)} line={line} quantity={quantity} />
      ))}
      {entry.mainlandShippingFee ? (
        <LabelRow label={$t('text.chinaShippingFee')}>{money(entry.mainlandShippingFee.amount)}</LabelRow>
      ) : null}
      {entry.orderFee ? (
        <LabelRow label={$t('text.orderFee')}>{money(entry.orderFee.amount)}</LabelRow>
      ) : null}
    </Card>
  ))
}

/**
 * The quantity is a separate prop because its source differs: priced goods take it from the price
 * data, unpriced ones from the cart line. If it is missing, nothing follows the "x".
 */
const Goods = ({ line, quantity }: { line: PurchaseLine; quantity?: Amount }) => (
  <View style={styles.goods}>
    <Picture source={line.image} style={styles.picture} />
    <View style={styles.facts}>
      <Txt numberOfLines={2} style={type.body}>
        {line.title}
      </Txt>
      <Txt style={styles.specs}>{`${specText(line.specsInfo)} x ${quantity ?? ''}`}</Txt>
    </View>
  </View>
)

/**
 * `facts` needs `flex: 1` so that long titles wrap beside the picture and are cut off after two
 * lines instead of running out of the card.
 */
const styles = StyleSheet.create({
  content: { gap: space.m, paddingHorizontal: space.l, paddingBottom: space.l },
  card: { gap: space.s, paddingVertical: space.m },
  goods: { flexDirection: 'row', gap: space.m },
  picture: { width: tpx(56), height: tpx(56), borderRadius: radius.m, backgroundColor: colors.field },
  facts: { flex: 1, gap: space.xs },
  specs: { ...type.caption, color: colors.textFaint },
  warning: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  icon: { width: tpx(16), height: tpx(16) },
  warningText: { ...type.strong, color: colors.danger },
})
