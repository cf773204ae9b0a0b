/*
 * Draws the pieces of a purchase order: a head with shop and state, a goods row, and a small
 * pill-shaped button. Their content comes from props, and a press goes straight to the caller's
 * `onPress`. Shop, state, title and variant pass through `getTransfersTextByKey`, whereas a price
 * or a button's text appears exactly as given, so callers must format or translate those first.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Amount } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Spinner } from '@/components/Spinner'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { thumbnail } from '@/pages/goods/lines'
import { getTransfersTextByKey } from '@/services/translation'

// Shared parts of the cards and screens for purchase orders. They translate the back end's texts.

interface OrderHeadProps {
  /** Name of the icon in front of the shop's name. */
  tag: string
  shop?: string
  state?: string
  /** Whether the order is closed. */
  isOver?: boolean
}

/**
 * The shop's name takes the remaining width and may shrink to nothing, so a long name is cut to
 * one line instead of pushing the state out. `isOver` only recolours the state, and has no effect
 * when there is none.
 */
export const OrderHead = ({ tag, shop, state, isOver }: OrderHeadProps) => (
  <View style={styles.head}>
    <Picture source={loadImage(tag)} fit="contain" style={styles.tag} />
    <Txt numberOfLines={1} style={styles.shop}>
      {getTransfersTextByKey(shop)}
    </Txt>
    {state ? <Txt style={[styles.state, isOver && styles.over]}>{getTransfersTextByKey(state)}</Txt> : null}
  </View>
)

interface OrderGoodsProps {
  picture?: string
  title?: string
  spec?: string
  /** Formatted price with its currency. */
  price: string
  /**
   * A missing quantity is shown as ×0, the same as a real 0.
   */
  quantity?: Amount
  /** Elements below the selected variant. */
  children?: ReactNode
}

/**
 * The picture has a fixed size and the figures take what they need, which leaves the rest to the
 * middle column. `children` belong to that column, so the waybill and refund texts from
 * `OrderLines` wrap beside the picture, not below it.
 */
export const OrderGoods = ({ picture, title, spec, price, quantity, children }: OrderGoodsProps) => (
  <View style={styles.line}>
    <Picture source={thumbnail(picture)} style={styles.picture} />
    <View style={styles.facts}>
      <Txt numberOfLines={1} style={type.body}>
        {getTransfersTextByKey(title)}
      </Txt>
      <Txt numberOfLines={2} style={styles.faint}>
        {getTransfersTextByKey(spec)}
      </Txt>
      {children}
    </View>
    <View style={styles.figures}>
      <Txt style={type.strong}>{price}</Txt>
      <Txt style={styles.faint}>×{quantity ?? 0}</Txt>
    </View>
  </View>
)

interface CardButtonProps {
  text: string
  onPress: () => void
  /** Whether this is the main action, which is highlighted. */
  main?: boolean
  /**
   * Blocks presses just as `disabled` does, and also shows the spinner and sets `aria-busy`.
   */
  busy?: boolean
  disabled?: boolean
}

/**
 * The text stays visible next to the spinner, so the button's content gets wider while it is busy.
 */
export const CardButton = ({ text, onPress, main, busy, disabled }: CardButtonProps) => (
  <Press
    small
    disabled={busy || disabled}
    aria-busy={busy}
    onPress={onPress}
    style={[styles.button, main && styles.main]}
  >
    {busy ? <Spinner silent color={colors.onAccent} style={styles.spinner} /> : null}
    <Txt numberOfLines={1} style={[styles.buttonText, main && styles.mainText]}>
      {text}
    </Txt>
  </Press>
)

/**
 * Variants such as `over`, `main` and `mainText` hold only what differs and must come after their
 * base style in the style arrays, since the later entry wins. The spinner's scale shrinks the
 * drawing but not the space it takes in the layout.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingVertical: space.xs },
  tag: { width: tpx(18), height: tpx(18) },
  shop: { ...type.strong, flex: 1, minWidth: 0 },
  state: { ...type.caption, color: colors.accent },
  over: { color: colors.textFaint },
  line: { flexDirection: 'row', gap: space.m, paddingVertical: space.s },
  picture: { width: tpx(90), height: tpx(90), borderRadius: radius.m, backgroundColor: colors.field },
  facts: { flex: 1, gap: space.xs },
  faint: { ...type.caption, color: colors.textFaint },
  figures: { alignItems: 'flex-end', gap: space.xs },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minHeight: tpx(32),
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.pill,
  },
  main: { borderColor: colors.accent, backgroundColor: colors.accent },
  buttonText: { ...type.caption, color: colors.text },
  mainText: { color: colors.onAccent, fontWeight: '600' },
  spinner: { transform: [{ scale: 0.7 }] },
})
