import type { ComponentProps } from 'react'
import { Platform, StyleSheet, Text } from 'react-native'

import { separateTexts } from './separateTexts'
import { colors, type } from './style'

/** All text of the app. Its size follows the window, not the system's font size. */
export function Txt({ style, children, ...props }: ComponentProps<typeof Text>) {
  return (
    <Text allowFontScaling={false} style={[styles.text, style]} {...props}>
      {Platform.OS === 'web' ? separateTexts(children) : children}
    </Text>
  )
}

const styles = StyleSheet.create({ text: { color: colors.text, fontSize: type.body.fontSize } })
