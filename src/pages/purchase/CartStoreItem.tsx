/*
 * Shows the cart lines of one shop as a card: a head with the shop's checkbox and name, then one
 * row for each line. The selection, prices and quantities come in through props, and presses and
 * quantity changes go back out through callbacks, so nothing on screen changes until the parent
 * passes new props. lineKey identifies a line both in the selection and as the React key, so the
 * parent has to build its selection with the same function. TickCircle is exported so that the
 * same checkbox can be used outside this card.
 */
import { StyleSheet, View } from 'react-native'

import type { Amount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { NumberInput } from '@/components/form/NumberInput'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, radius, space, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { lineKey, thumbnail, type CartShopGroup, type PurchaseLine } from '@/pages/goods/lines'
import { useFen } from '@/pages/goods/useFen'
import { getTransfersTextByKey } from '@/services/translation'

import type { Selection } from './cart'

/**
 * Taken from the goods of CartShopGroup, so that a row accepts exactly what the grouping produces,
 * including the specsInfoText that CartLine shows.
 */
type CartGoods = CartShopGroup<PurchaseLine>['goods'][number]

export interface CartStoreItemProps {
  store: CartShopGroup<PurchaseLine>
  storeIndex: number
  /**
   * Keyed by lineKey. Only the presence of a key counts, since it is tested with `in`: a key that
   * holds false or undefined still ticks its line, so deselecting a line means removing its key.
   */
  selectIdMap: Selection
  /** Returns the unit price in fen, or `undefined` while it is unknown. */
  priceOf: (line: PurchaseLine) => Amount | undefined
  onRadioClick: (line: PurchaseLine) => void
  onStoreSelect: (store: CartShopGroup<PurchaseLine>) => void
  /**
   * index is the position of the line in store.goods, and storeIndex is the prop of the same name
   * handed back unchanged. Both are positions at the time of rendering, so they match the list
   * that was passed in then.
   */
  onNumberChange: (quantity: number, line: PurchaseLine, index: number, storeIndex: number) => void
  onGoToItemDetail: (itemId: PurchaseLine['itemId']) => void
  /** Opens the shop. Without this callback, the shop's name can't be pressed. */
  onGoToStoreDetail?: (shopId: CartShopGroup['id'], shopName: string) => void
  tagImage?: 'tbTag' | '1688Tag'
  /** Maximum quantity of a line. Defaults to its stock. */
  maxQuantity?: number
}

/** The cart lines of one shop. */
export function CartStoreItem({
  store,
  storeIndex,
  selectIdMap,
  priceOf,
  onRadioClick,
  onStoreSelect,
  onNumberChange,
  onGoToItemDetail,
  onGoToStoreDetail,
  tagImage = 'tbTag',
  maxQuantity,
}: CartStoreItemProps) {
  // This is the text on screen, the label of the checkbox and the second argument of
  // onGoToStoreDetail, so that callback receives the translated name and not store.name.
  const name = getTransfersTextByKey(store.name ?? '')
  const shopName = (
    <Txt numberOfLines={1} style={styles.nameText}>
      {name}
    </Txt>
  )
  // The shop's tick is derived from its lines and stored nowhere: with two of three lines selected
  // it is off, and selecting the third turns it on. A line's maximum is maxQuantity if that is
  // given, even when it is 0, and otherwise the line's own inventory.
  return (
    <Card style={styles.shop}>
      <View style={styles.head}>
        <TickCircle
          ticked={store.goods.every((line) => lineKey(line) in selectIdMap)}
          label={name}
          onPress={() => onStoreSelect(store)}
        />
        <Picture source={loadImage(tagImage)} fit="contain" style={styles.tag} />
        {onGoToStoreDetail ? (
          <Press onPress={() => onGoToStoreDetail(store.id, name)} style={styles.name}>
            {shopName}
            <Chevron size={10} />
          </Press>
        ) : (
          <View style={styles.name}>{shopName}</View>
        )}
      </View>
      {store.goods.map((line, index) => (
        <CartLine
          key={lineKey(line)}
          line={line}
          price={priceOf(line)}
          max={maxQuantity ?? line.inventory}
          ticked={lineKey(line) in selectIdMap}
          onTick={() => onRadioClick(line)}
          onQuantity={(quantity) => onNumberChange(quantity, line, index, storeIndex)}
          onOpen={() => onGoToItemDetail(line.itemId)}
        />
      ))}
    </Card>
  )
}

interface CartLineProps {
  line: CartGoods
  /**
   * Undefined shows as "-". A price of 0 is a known price and is formatted like any other.
   */
  price?: Amount
  max?: number
  ticked: boolean
  onTick: () => void
  onQuantity: (quantity: number) => void
  onOpen: () => void
}

/**
 * The checkbox label joins title and specs, so that two variants of the same goods sound different
 * to a screen reader; trim removes the space left over when one of them is empty, so "Cup" with
 * empty specs reads "Cup". The picture needs the title as its label because it contains no text of
 * its own. Picture, title and specs all open the same item.
 */
function CartLine({ line, price, max, ticked, onTick, onQuantity, onOpen }: CartLineProps) {
  const { symbol, amount } = useFen()
  const { image, quantity } = line
  const title = getTransfersTextByKey(line.title)
  const specsInfoText = getTransfersTextByKey(line.specsInfoText)
  return (
    <View style={styles.line}>
      <TickCircle ticked={ticked} label={`${title ?? ''} ${specsInfoText}`.trim()} onPress={onTick} />
      <Press label={title} onPress={onOpen}>
        <Picture source={thumbnail(image)} style={styles.picture} />
      </Press>
      <View style={styles.facts}>
        <View style={styles.titleRow}>
          <Press onPress={onOpen} style={styles.title}>
            <Txt numberOfLines={2} style={type.body}>
              {title}
            </Txt>
          </Press>
          <NumberInput
            mode="collapsed"
            size="middle"
            value={quantity}
            onValueChange={onQuantity}
            min={1}
            max={max}
            label={title}
          />
        </View>
        {specsInfoText ? (
          <Press onPress={onOpen} style={styles.specs}>
            <Txt numberOfLines={1} ellipsizeMode="middle" style={styles.specsText}>
              {specsInfoText}
            </Txt>
            <Chevron size={10} />
          </Press>
        ) : null}
        <Txt numberOfLines={1} style={styles.tags}>
          {`${$t('cart.storeItem.specialOffer')} | ${$t('cart.storeItem.logisticsGuarantee')}`}
        </Txt>
        <Txt numberOfLines={1} style={styles.price}>
          <Txt style={styles.small}>{`${$t('cart.storeItem.afterCoupon')} ${symbol}`}</Txt>
          {price === undefined ? '-' : amount(price)}
        </Txt>
      </View>
    </View>
  )
}

interface TickCircleProps {
  ticked: boolean
  label: string
  /** Whether the label is visible next to the circle, and not only read by screen readers. */
  hasText?: boolean
  onPress: () => void
}

/**
 * Draws whatever `ticked` says and keeps no state, so a press changes the circle only once the
 * parent has updated its selection. The label goes to Press in either case, and hasText merely
 * adds it as visible text.
 */
export const TickCircle = ({ ticked, label, hasText, onPress }: TickCircleProps) => (
  <Press small role="checkbox" aria-checked={ticked} label={label} onPress={onPress} style={styles.tick}>
    <CheckCircle isSelected={ticked} />
    {hasText ? <Txt style={type.body}>{label}</Txt> : null}
  </Press>
)

/**
 * nameText and specsText may shrink, so a long text is cut off and the chevron after it stays
 * visible. specs is aligned to the start and limited to the full width, so its pressable area is
 * only as wide as its content.
 */
const styles = StyleSheet.create({
  shop: { paddingHorizontal: space.m, paddingVertical: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  tick: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  tag: { width: tpx(18), height: tpx(18) },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  nameText: { ...type.strong, flexShrink: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingTop: space.m },
  picture: { width: tpx(88), height: tpx(88), borderRadius: radius.m, backgroundColor: colors.field },
  facts: { flex: 1, gap: space.xs },
  titleRow: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  title: { flex: 1 },
  specs: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: space.xs,
  },
  specsText: { ...type.caption, flexShrink: 1, color: colors.textFaint },
  tags: { ...type.caption, color: colors.warning },
  price: { ...type.subtitle, color: colors.price },
  small: { ...type.caption, color: colors.price },
})
