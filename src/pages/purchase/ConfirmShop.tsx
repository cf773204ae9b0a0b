/*
 * Draws one shop's part of the order confirmation: its name, its lines and its two fees. Prices,
 * fees and expiry are looked up in the checkout state on each render, and changes go straight to
 * the checkout, which produces the next state. An expired line stays in the list under an overlay
 * that gives the reason and, where removal is allowed, the delete button.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { NumberInput } from '@/components/form/NumberInput'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { lineKey, thumbnail, type CartShopGroup, type PurchaseLine } from '@/pages/goods/lines'
import type { Market } from '@/pages/goods/market'
import { isDiscounted, unitPriceOf } from '@/pages/goods/preview'
import { useFen } from '@/pages/goods/useFen'

import type { Checkout, CheckoutState } from './checkout'
import { expiryText } from './expiry'
import { shopFees } from './shopFees'

interface ConfirmShopProps {
  shop: CartShopGroup<PurchaseLine>
  state: CheckoutState
  checkout: Checkout
  /** Whether lines can be removed: an order needs at least one line. */
  canRemove: boolean
  market: Market
  translate: (text?: string) => string
}

/** The goods to be bought from one shop, and its fees. */
export function ConfirmShop({ shop, state, checkout, canRemove, market, translate }: ConfirmShopProps) {
  const { money } = useFen()
  const { texts } = market.confirmation
  // Looked up by the shop's name as it stands in the data, so the translated name must not be used
  // here. Without a result, both fee rows show "-" and not an amount of 0.
  const fees = shopFees(state, shop.name)
  return (
    <Card style={styles.shop}>
      <View style={styles.head}>
        <Picture source={loadImage(market.icon)} fit="contain" style={styles.shopIcon} />
        <Txt numberOfLines={1} style={styles.shopName}>
          {translate(shop.name)}
        </Txt>
      </View>
      {shop.goods.map((line) => (
        <ConfirmLine
          key={lineKey(line)}
          line={line}
          state={state}
          market={market}
          translate={translate}
          onQuantity={(quantity) => checkout.setQuantity(line, quantity)}
          onRemove={canRemove ? () => checkout.remove(line) : undefined}
        />
      ))}
      <LabelRow label={$t(texts.orderFee)}>{fees ? money(fees.orderFee) : '-'}</LabelRow>
      <LabelRow label={$t(texts.shippingFee)}>{fees ? money(fees.shippingFee) : '-'}</LabelRow>
    </Card>
  )
}

interface ConfirmLineProps {
  line: PurchaseLine & { specsInfoText: string }
  state: CheckoutState
  market: Market
  translate: (text?: string) => string
  onQuantity: (quantity: number) => void
  /**
   * Missing when the line may not be removed; the row then has no delete button, expired or not.
   */
  onRemove?: () => void
}

/**
 * One line of the order. Its title and specs come from the translate function passed down, while
 * the checkout works with the untouched line.
 */
function ConfirmLine({ line, state, market, translate, onQuantity, onRemove }: ConfirmLineProps) {
  const { money } = useFen()
  // An inventory of 0 or none at all is passed to NumberInput as no maximum.
  const { itemId, image, quantity, inventory } = line
  const title = translate(line.title)
  const specsInfoText = translate(line.specsInfoText)
  const { expiry, preview } = state
  // The expired ids are looked up as strings. `has` doesn't convert, so a numeric 123 would not be
  // found where '123' is stored.
  const isExpired = expiry.expired.has(String(itemId))
  const price = unitPriceOf(preview, line)
  const { discounted } = market.confirmation.texts
  // The discount wording needs two things: a market that has a text for it, and a discounted line.
  // In all other cases the plain amount is used. When there is no price, the row below shows
  // nothing in its place.
  const shownPrice =
    discounted && isDiscounted(preview, line) ? $t(discounted, { price: money(price) }) : money(price)
  const open = () => market.openItem(itemId)
  // Built once and placed in one of two spots: in the price row normally, or on the overlay when
  // the line has expired, since the overlay covers the price row. The tint follows the spot, to
  // stand out on the dim background.
  const remove = onRemove ? (
    <Press small label={`${$t('actions.delete')} ${title ?? ''}`} onPress={onRemove}>
      <Picture
        source={loadImage('delete')}
        tint={isExpired ? colors.onAccent : colors.textSoft}
        fit="contain"
        style={styles.delete}
      />
    </Press>
  ) : null

  // The overlay comes last, so it lies above the picture, texts and number input and takes their
  // touches. An expired line can therefore no longer be opened or changed, only removed. If
  // expiryText gives no reason, a general message is shown.
  return (
    <View style={styles.line}>
      <Press label={title} onPress={open}>
        <Picture source={thumbnail(image)} style={styles.picture} />
      </Press>
      <View style={styles.facts}>
        <Press onPress={open}>
          <Txt numberOfLines={2} style={type.body}>
            {title}
          </Txt>
        </Press>
        <Txt numberOfLines={2} style={styles.specs}>
          {specsInfoText}
        </Txt>
        <View style={styles.priceRow}>
          <Txt style={styles.price}>{price ? shownPrice : ''}</Txt>
          {isExpired ? null : remove}
          <NumberInput
            value={quantity}
            onValueChange={onQuantity}
            max={inventory || undefined}
            size="middle"
            variant="card"
            label={title}
          />
        </View>
      </View>
      {isExpired ? (
        <View style={styles.expired}>
          <Txt style={styles.expiredText}>
            {expiryText(expiry, itemId) || $t('messages.goodsItemIsExpired')}
          </Txt>
          {remove}
        </View>
      ) : null}
    </View>
  )
}

/**
 * expired is pinned to the edges of the line, so it grows with it. The automatic top margin of
 * priceRow pushes price and quantity to the bottom when the texts are shorter than the picture.
 */
const styles = StyleSheet.create({
  shop: { paddingVertical: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingBottom: space.s },
  shopIcon: { width: tpx(18), height: tpx(18) },
  shopName: { ...type.strong, flex: 1, minWidth: 0 },
  line: { flexDirection: 'row', gap: space.m, paddingVertical: space.s },
  picture: { width: tpx(80), height: tpx(80), borderRadius: radius.m, backgroundColor: colors.field },
  facts: { flex: 1, gap: space.xs },
  specs: { ...type.caption, color: colors.textFaint },
  priceRow: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginTop: 'auto' },
  price: { ...type.strong, flex: 1, color: colors.price },
  delete: { width: tpx(18), height: tpx(18) },
  expired: {
    position: 'absolute',
    top: space.xs,
    right: 0,
    bottom: space.xs,
    left: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.dim,
  },
  expiredText: { ...type.body, flexShrink: 1, color: colors.onAccent, textAlign: 'center' },
})
