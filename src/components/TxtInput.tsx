import type { Ref } from 'react'
import { Platform, StyleSheet, TextInput, type TextInputProps } from 'react-native'

import { colors, type } from './style'

export interface TxtInputProps extends TextInputProps {
  ref?: Ref<TextInput>
  /** What a screen reader says; without it the placeholder. */
  label?: string
}

export function TxtInput({ style, label, ...props }: TxtInputProps) {
  return (
    <TextInput
      allowFontScaling={false}
      placeholderTextColor={colors.placeholder}
      aria-label={label ?? props.placeholder}
      style={[styles.field, style]}
      {...props}
    />
  )
}

const styles = StyleSheet.create({
  field: {
    color: colors.text,
    fontSize: type.body.fontSize,
    // Android's own inner space would push single lines off the middle.
    padding: 0,
    // The caret shows where the member types; the browser's frame would cut into the design.
    ...(Platform.OS === 'web' && { outlineStyle: 'solid', outlineWidth: 0 }),
  },
})
