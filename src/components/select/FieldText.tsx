import { StyleSheet, type StyleProp, type TextStyle } from 'react-native'

import { colors, type } from '../style'
import { Txt } from '../Txt'

export interface FieldTextProps {
  text: string
  placeholder?: string
  style?: StyleProp<TextStyle>
}

/** The one line that a closed picker shows. */
export function FieldText({ text, placeholder, style }: FieldTextProps) {
  // Some lists label their options in several lines.
  const line = text.replace(/\s*\n\s*/g, ' ')
  return (
    <Txt numberOfLines={1} style={[styles.text, style, !line && styles.placeholder]}>
      {line || placeholder}
    </Txt>
  )
}

const styles = StyleSheet.create({
  text: { ...type.body },
  placeholder: { color: colors.placeholder },
})
