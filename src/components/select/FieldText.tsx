import { StyleSheet, type StyleProp, type TextStyle } from 'react-native'

import { colors, type } from '../style'
import { Txt } from '../Txt'

export interface FieldTextProps {
  text: string
  placeholder?: string
  style?: StyleProp<TextStyle>
}

/** Text of a closed picker: the selection in one line, or the placeholder in up to two. */
export function FieldText({ text, placeholder, style }: FieldTextProps) {
  // Some labels have several lines, which are joined here.
  const line = text.replace(/\s*\n\s*/g, ' ')
  return (
    <Txt numberOfLines={line ? 1 : 2} style={[styles.text, style, !line && styles.placeholder]}>
      {line || placeholder}
    </Txt>
  )
}

const styles = StyleSheet.create({
  text: { ...type.body },
  placeholder: { color: colors.placeholder },
})
