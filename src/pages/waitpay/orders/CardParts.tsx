/*
 * Supplies the building blocks from which the order cards are put together: a head with logo and
 * state, an item line with a picture, the creation time, notes, and a row of buttons. They hold no
 * state and draw just what they are given. Optional parts without content render null, so a card
 * can pass its data on without checking it first. `cardStyles` is for the cards themselves, while
 * `styles` stays private.
 */
import { Children, type ReactNode } from 'react'
import { StyleSheet, View, type ImageSourcePropType } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { thumbnail } from '@/pages/goods/lines'
import { getTransfersTextByKey } from '@/services/translation'

// Parts of the cards in the list of purchase requests and orders.

interface CardHeadProps {
  /** Image name of the marketplace's logo. */
  icon: string
  /**
   * Fills the space between the logo and the state.
   */
  children: ReactNode
  /**
   * An empty text is treated like a missing one, and no element is drawn for it.
   */
  state?: string
  /** Whether the member has to act on the order, so that its state is highlighted. */
  isOpen?: boolean
}

export const CardHead = ({ icon, children, state, isOpen }: CardHeadProps) => (
  <View style={styles.head}>
    <Picture source={loadImage(icon)} fit="contain" style={styles.icon} />
    <View style={styles.free}>{children}</View>
    {state ? <Txt style={[styles.state, isOpen && styles.open]}>{state}</Txt> : null}
  </View>
)

interface CardItemProps {
  /**
   * A text is taken as an address and goes through `thumbnail`. Any other image source is passed
   * on unchanged.
   */
  picture?: string | ImageSourcePropType
  title?: string
  children?: ReactNode
}

export const CardItem = ({ picture, title, children }: CardItemProps) => (
  <View style={styles.item}>
    <Picture source={typeof picture === 'string' ? thumbnail(picture) : picture} style={styles.picture} />
    <View style={styles.free}>
      <Txt numberOfLines={2} style={type.body}>
        {title}
      </Txt>
      {children}
    </View>
  </View>
)

export const CreateTime = ({ time }: { time?: string }) =>
  time ? <Txt style={styles.faint}>{`${$t('waitForPredictionOrderComp.createTime')} ${time}`}</Txt> : null

interface CardNotesProps {
  /** The member's remark. */
  remark?: string
  /** The shop's reply, which is translated. */
  reply?: string
}

export function CardNotes({ remark, reply }: CardNotesProps) {
  // Missing and empty notes are filtered out before joining, so a lone reply has no blank line
  // above it. With neither note, nothing is drawn.
  const notes = [
    remark && `${$t('common.remark')}: ${remark}`,
    reply && `${$t('common.refundBackendReply')}: ${getTransfersTextByKey(reply)}`,
  ].filter(Boolean)
  return notes.length ? <Txt style={styles.faint}>{notes.join('\n')}</Txt> : null
}

/**
 * `Children.toArray` drops null, undefined and booleans, so a card whose conditional buttons are
 * all off gets no empty padded row. A component that itself renders null still counts as a child.
 */
export const CardButtons = ({ children }: { children: ReactNode }) =>
  Children.toArray(children).length ? <View style={styles.buttons}>{children}</View> : null

/**
 * `total` and `end` align to the right. `total` also takes the rest of its row through `flex: 1`.
 */
export const cardStyles = StyleSheet.create({
  body: { gap: space.s, paddingVertical: space.s },
  faint: { ...type.caption, color: colors.textFaint },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  number: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  end: { ...type.caption, color: colors.textFaint, textAlign: 'right' },
  total: { ...type.body, flex: 1, textAlign: 'right' },
})

/**
 * `free` takes the remaining width and `state` does not shrink, so a long title wraps instead of
 * squeezing the state.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  icon: { width: tpx(24), height: tpx(24) },
  free: { flex: 1, gap: tpx(2) },
  state: { ...type.strong, flexShrink: 0 },
  open: { color: colors.accent },
  item: { flexDirection: 'row', gap: space.m },
  picture: { width: tpx(84), height: tpx(84), borderRadius: radius.m, backgroundColor: colors.field },
  faint: { ...type.caption, color: colors.textFaint },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: space.s,
    paddingVertical: space.s,
  },
})
