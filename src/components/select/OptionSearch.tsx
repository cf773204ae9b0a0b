/*
 * Draws the search field above a list, with the text held by the caller: each edit goes out
 * through `onChangeText` and comes back as `value`.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { Picture } from '../Picture'
import { colors, radius, space, touchTarget, type } from '../style'
import { TxtInput } from '../TxtInput'

export interface OptionSearchProps {
  value: string
  onChangeText: (text: string) => void
  /** Called by the return key and when the field loses the focus. */
  onEnter?: () => void
  placeholder?: string
}

/**
 * `onEnter` serves two events, and the return key can also take the focus away, so one search may
 * call it twice. It has to tolerate repeated calls with the same text.
 */
export function OptionSearch({ value, onChangeText, onEnter, placeholder }: OptionSearchProps) {
  return (
    <View style={styles.box}>
      <Picture source={loadImage('search')} tint={colors.textFaint} fit="contain" style={styles.icon} />
      <TxtInput
        value={value}
        onChangeText={onChangeText}
        onSubmitEditing={onEnter}
        onBlur={onEnter}
        placeholder={placeholder}
        returnKeyType="search"
        autoCapitalize="none"
        autoCorrect={false}
        style={styles.input}
      />
    </View>
  )
}

/**
 * The input has a fixed height, so `lineHeight: undefined` comes after the spread to cancel a line
 * height from `type.body`.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    marginHorizontal: space.l,
    marginVertical: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  icon: { width: tpx(16), height: tpx(16) },
  input: { ...type.body, flex: 1, height: touchTarget, lineHeight: undefined },
})
