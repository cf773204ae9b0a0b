import { StyleSheet, type StyleProp, type TextStyle } from 'react-native'

import { colors, type } from '../style'
import { Txt } from '../Txt'

export interface FieldTextProps {
  text: string
  placeholder?: string
  style?: StyleProp<TextStyle>
}

/** What a closed picker shows: one line of its choice; the longer request to choose may take two. */
export function FieldText({ text, placeholder, style }: FieldTextProps) {
  // Some lists label their options in several lines.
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
