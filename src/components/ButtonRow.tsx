import { StyleSheet, View } from 'react-native'

import { Press } from './Press'
import { colors, radius, space, touchTarget, type } from './style'
import { Txt } from './Txt'

export interface RowButton {
  text: string
  onPress: () => void
  /** Highlights the button, for the action that most members need. */
  isPrimary?: boolean
  danger?: boolean
  disabled?: boolean
}

interface ButtonRowProps {
  buttons: RowButton[]
  /** For rows beside other content: long labels take two lines. */
  narrow?: boolean
}

export const ButtonRow = ({ buttons, narrow }: ButtonRowProps) => (
  <View style={[styles.row, narrow && styles.beside]}>
    {buttons.map(({ text, isPrimary, danger, ...press }) => (
      <Press
        key={text}
        style={[styles.button, narrow && styles.byText, isPrimary && styles.isPrimary]}
        {...press}
      >
        <Txt
          numberOfLines={narrow ? 2 : 1}
          style={[
            styles.text,
            narrow && styles.narrow,
            danger && styles.danger,
            isPrimary && styles.mainText,
          ]}
        >
          {text}
        </Txt>
      </Press>
    ))}
  </View>
)

const styles = StyleSheet.create({
  row: { flexGrow: 1, flexDirection: 'row', gap: space.m },
  // Native: with `flexGrow` alone, long labels would make the row as wide as the whole bar.
  beside: { flex: 1 },
  button: {
    flex: 1,
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.pill,
  },
  // Longer labels get more width.
  byText: { flexBasis: 'auto', paddingHorizontal: space.xs },
  isPrimary: { borderColor: colors.accent, backgroundColor: colors.accent },
  text: type.button,
  narrow: { ...type.strong, textAlign: 'center' },
  danger: { color: colors.danger },
  mainText: { color: colors.onAccent },
})
