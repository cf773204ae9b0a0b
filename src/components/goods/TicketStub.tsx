/*
 * Draws the common body of the tags: the label passed as children, then the amount with "¥", and a
 * notch in each side. The notches are circles centred on the edges, and the clipping of the stub
 * leaves only their inner halves.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'

import { colors } from '../style'
import { Txt } from '../Txt'

interface TicketStubProps {
  value: string | number
  /**
   * Colour of the amount only; the label brings its own.
   */
  color: string
  backgroundColor: string
  /** Label of the tag. */
  children: ReactNode
}

/** Small tag in the shape of a ticket. Screens use `RebateTag` or `TicketTag` instead. */
export function TicketStub({ value, color, backgroundColor, children }: TicketStubProps) {
  return (
    <View style={[styles.stub, { backgroundColor }]}>
      {children}
      <Txt style={[styles.value, { color }]}>{`${value}¥`}</Txt>
      <View style={[styles.notch, styles.left]} />
      <View style={[styles.notch, styles.right]} />
    </View>
  )
}

/**
 * Also the line height of the amount, which centres it vertically.
 */
const height = tpx(15)
/**
 * With a height of 15 and notches of 5, `top` is 5 and each circle sticks out by 2.5. They are
 * painted in the surface colour, so they look like holes only on that background.
 */
const notchSize = tpx(5)
const styles = StyleSheet.create({
  stub: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    height,
    marginRight: tpx(5),
    borderRadius: tpx(2),
    overflow: 'hidden',
  },
  value: { paddingHorizontal: tpx(5), fontSize: tpx(11), lineHeight: height, fontWeight: '700' },
  notch: {
    position: 'absolute',
    top: (height - notchSize) / 2,
    width: notchSize,
    height: notchSize,
    borderRadius: notchSize,
    backgroundColor: colors.surface,
  },
  left: { left: -notchSize / 2 },
  right: { right: -notchSize / 2 },
})
