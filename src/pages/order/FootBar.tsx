import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { Foot } from '@/components/Foot'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'

export interface FootAction {
  text: string
  onPress: () => void
  /** The one that most members come for. */
  main?: boolean
  danger?: boolean
  disabled?: boolean
}

/** Buttons that stay in reach below a page that scrolls. */
export function FootBar({ actions }: { actions: FootAction[] }) {
  return (
    <Foot>
      {actions.map(({ text, main, danger, ...press }) => (
        <Press key={text} style={[styles.button, main && styles.main]} {...press}>
          <Txt numberOfLines={1} style={[styles.text, danger && styles.danger, main && styles.mainText]}>
            {text}
          </Txt>
        </Press>
      ))}
    </Foot>
  )
}

const styles = StyleSheet.create({
  button: {
    flex: 1,
    minHeight: tpx(44),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.pill,
  },
  main: { borderColor: colors.accent, backgroundColor: colors.accent },
  text: type.button,
  danger: { color: colors.danger },
  mainText: { color: colors.onAccent },
})
