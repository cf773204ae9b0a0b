/*
 * Lets members change a quantity by typing or with two buttons. Typed text stays in local state
 * and is parsed, limited and reported when the field loses the focus, while buttons report at
 * once. `number` is the quantity the field currently stands for, and both the buttons and `commit`
 * start from it. In collapsed mode a small "×" button is shown first, and a tap replaces it by the
 * full control.
 */
import { useState } from 'react'
import {
  Keyboard,
  Platform,
  StyleSheet,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'

import { tpx } from '@/base/scale'

import { Press } from '../Press'
import { Txt } from '../Txt'
import { TxtInput } from '../TxtInput'

export interface NumberInputProps {
  value: number
  /**
   * Called at a button press, or when the member leaves the field after typing another number.
   */
  onValueChange: (value: number) => void
  min?: number
  max?: number
  step?: number
  disabled?: boolean
  /** With "collapsed", only "×" and the number are shown until the member taps them. */
  mode?: 'full' | 'collapsed'
  size?: 'small' | 'middle' | 'medium' | 'large'
  variant?: 'default' | 'card'
  /** Name of the item that is counted, for screen readers. */
  label?: string
  /**
   * Applies to the outer box in both modes. The three styles below affect only the full control.
   */
  style?: StyleProp<ViewStyle>
  buttonStyle?: StyleProp<ViewStyle>
  inputStyle?: StyleProp<TextStyle>
  textStyle?: StyleProp<TextStyle>
}

const isWeb = Platform.OS === 'web'

/**
 * Lengths in design points, scaled with `tpx` where they are used.
 */
interface Size {
  button: number
  radius: number
  glyph: [font: number, line: number]
  /**
   * The width is a minimum. With the medium size, three digits need 3 × 16 × 0.6 + 10 = 38.8 and
   * keep the width of 45, while four digits get 48.4.
   */
  field: [width: number, font: number, line: number]
  collapsed: [height: number, font: number, line: number, side: number]
}

const sizes: Record<string, Size> = {
  small: { button: 18, radius: 4, glyph: [12, 12], field: [24, 12, 14], collapsed: [18, 12, 12, 4] },
  middle: { button: 26, radius: 5, glyph: [14, 14], field: [34, 14, 16], collapsed: [26, 13, 15, 5] },
  medium: { button: 35, radius: 6, glyph: [16, 18], field: [45, 16, 20], collapsed: [24, 14, 18, 6] },
  large: { button: 45, radius: 8, glyph: [24, 24], field: [70, 24, 26], collapsed: [70, 24, 24, 10] },
}

/** Parses a typed quantity and limits it to the range. Decimals are cut off: 1.5 must not become 15. */
export function parseQuantity(text: string, min: number, max: number): number {
  // `parseInt` stops at the first character that isn't a digit, so 1.5 gives 1. In a range from 1
  // to 100, an empty text and 0 give 1, and 250 gives 100.
  const number = parseInt(text, 10)
  if (Number.isNaN(number) || number < min) return min
  return Math.min(number, max)
}

/** Quantity field with minus and plus buttons. The caller holds `value`. */
export function NumberInput({
  value,
  onValueChange,
  min = 1,
  max = 10_000,
  step = 1,
  disabled = false,
  mode = 'full',
  size = 'medium',
  variant = 'default',
  label,
  style,
  buttonStyle,
  inputStyle,
  textStyle,
}: NumberInputProps) {
  // The text of the field. `undefined` until the member types: a field that is only focused still follows `value`.
  const [typed, setTyped] = useState<{ text: string; isReported?: boolean }>()
  // The mode in which the member tapped the collapsed button. Nothing resets it, so the control
  // stays open from then on.
  const [openedIn, setOpenedIn] = useState<string>()
  // A size that isn't in the table is treated as medium.
  const { button, radius, glyph, field, collapsed } = sizes[size] ?? sizes.medium
  const isCard = variant === 'card'

  // An unchanged number isn't limited, even if it is above the limit.
  const number = !typed || typed.text === String(value) ? value : parseQuantity(typed.text, min, max)
  // Leaving the field with the number it had before reports nothing.
  const report = (next: number) => {
    if (next !== value) onValueChange(next)
  }
  // Runs on blur. Dropping the text makes the field follow `value` again. A number set by a button
  // has already been reported, so it isn't reported twice; typing afterwards replaces the whole
  // state and thereby clears `isReported`.
  const commit = () => {
    setTyped(undefined)
    if (!typed?.isReported) report(number)
  }

  // This early return must stay below the hooks: React needs the same hooks in each render, and a
  // tap leads from this branch to the other.
  if (mode === 'collapsed' && openedIn !== mode) {
    const [height, fontSize, lineHeight, side] = collapsed.map((length) => tpx(length))
    return (
      <Press
        label={`×${value} ${label ?? ''}`.trim()}
        small
        disabled={disabled}
        onPress={() => setOpenedIn(mode)}
        style={[styles.collapsed, isCard && styles.collapsedCard, { height, paddingHorizontal: side }, style]}
      >
        <Txt style={{ fontSize, lineHeight, color: '#151d30' }}>×{value}</Txt>
      </Press>
    )
  }

  // `??` keeps an empty text, so members can clear the field before typing a new number. With
  // `||`, the old value would reappear.
  const shown = typed?.text ?? String(value)
  // Numbers with four or more digits need more width.
  const fieldWidth = Math.max(field[0], shown.length * field[1] * 0.6 + 10)
  const buttonBox = { width: tpx(button), height: tpx(button), borderRadius: tpx(radius) }
  // `next` is the number after a press, and `isEnd` says that the button can't go further, either
  // at the limit or because the control is disabled.
  const renderButton = (sign: '-' | '+', isEnd: boolean, next: number) => (
    <Press
      small="tall"
      label={`${label ?? ''} ${sign}`.trim()}
      disabled={sign === '+' && isEnd}
      aria-disabled={isEnd}
      onPress={() => {
        // At its end the minus button is only `aria-disabled`, so presses still arrive and have to
        // be ignored here.
        if (isEnd) return
        // As long as nothing is typed, the field shows `value` and needs no text of its own.
        if (!typed) return report(next)
        // The typed text must be replaced, or the field would go on showing it. If `value` is 2
        // and the member types 7, a press on plus shows and reports 8, and the later blur reports
        // nothing.
        setTyped({ text: String(next), isReported: true })
        // Reports even `value` itself: it changes late, so a former press may have reported another number.
        onValueChange(next)
      }}
      // Browsers: the field keeps the focus, as on native. `value` may follow the typed number only later.
      {...(typed && isWeb && { onMouseDown: (event: Event) => event.preventDefault() })}
      style={[
        styles.button,
        buttonBox,
        isCard && styles.cardButton,
        buttonStyle,
        sign === '-' ? styles.leftPart : styles.rightPart,
        isEnd && (isCard ? styles.cardButtonOff : styles.buttonOff),
      ]}
    >
      <Txt
        style={[
          styles.glyph,
          { fontSize: tpx(glyph[0]), lineHeight: tpx(glyph[1]) },
          textStyle,
          isEnd && styles.glyphOff,
        ]}
      >
        {sign}
      </Txt>
    </Press>
  )

  // The last step is shortened to end at the limit: from 8 with a step of 5 and a maximum of 10,
  // plus gives 10.
  return (
    <View style={[styles.row, isCard && styles.cardRow, style]}>
      {renderButton('-', disabled || number <= min, Math.max(min, number - step))}
      <TxtInput
        label={label}
        value={shown}
        onChangeText={(text) => setTyped({ text: text.replace(/[^\d.,]/g, '') })}
        onBlur={commit}
        onSubmitEditing={() => Keyboard.dismiss()}
        editable={!disabled}
        selectTextOnFocus
        keyboardType="number-pad"
        returnKeyType="done"
        maxLength={6}
        style={[
          styles.field,
          { width: tpx(fieldWidth), height: tpx(button), fontSize: tpx(field[1]), lineHeight: tpx(field[2]) },
          isCard && styles.cardField,
          inputStyle,
        ]}
      />
      {renderButton('+', disabled || number >= max, Math.min(max, number + step))}
    </View>
  )
}

/**
 * `leftPart` and `rightPart` square the corners next to the field, whatever radius the size gives
 * the buttons. The styles ending in `Off` come last in their lists, so they override the normal
 * colours and those of the caller.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minWidth: tpx(80),
    backgroundColor: '#fff',
  },
  cardRow: { borderWidth: 1, borderColor: '#e0e0e0', borderRadius: tpx(8) },
  button: { alignItems: 'center', justifyContent: 'center', backgroundColor: '#f6f8f9' },
  buttonOff: { backgroundColor: '#f0f0f0' },
  cardButton: { backgroundColor: '#fff', borderWidth: 1, borderColor: '#e0e0e0' },
  cardButtonOff: { backgroundColor: '#f8f9fa', borderColor: '#e9ecef' },
  leftPart: { borderTopRightRadius: 0, borderBottomRightRadius: 0 },
  rightPart: { borderTopLeftRadius: 0, borderBottomLeftRadius: 0 },
  glyph: { color: '#333' },
  glyphOff: { color: '#ccc' },
  field: {
    marginHorizontal: 1,
    paddingHorizontal: tpx(3),
    paddingVertical: 0,
    textAlign: 'center',
    color: '#151d30',
    backgroundColor: '#f6f8f9',
  },
  cardField: {
    marginHorizontal: 0,
    borderWidth: 1,
    borderColor: '#e0e0e0',
    backgroundColor: '#fff',
  },
  collapsed: {
    borderRadius: tpx(6),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#f6f8f9',
  },
  collapsedCard: { backgroundColor: '#fff', borderWidth: 1, borderColor: '#e0e0e0' },
})
