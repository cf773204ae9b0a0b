import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transSafeBottomHeight } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, type } from '@/components/style'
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
  const { bottom } = useSafeAreaInsets()
  return (
    <View style={[styles.bar, { paddingBottom: transSafeBottomHeight(bottom, tpx(12)) }]}>
      {actions.map(({ text, main, danger, ...press }) => (
        <Press key={text} style={[styles.button, main && styles.main]} {...press}>
          <Txt numberOfLines={1} style={[styles.text, danger && styles.danger, main && styles.mainText]}>
            {text}
          </Txt>
        </Press>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    gap: space.m,
    paddingTop: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.surface,
    ...shadow.up,
  },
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
