/*
 * Shows a spinner with a text above the dimmed screen for as long as `visible` is true. It never
 * passes `leaving`, so it disappears at once, and `Overlay` exempts the `loading` layer from the
 * press block after closing.
 */
import { StyleSheet, View } from 'react-native'

import { $t } from '@/i18n/language'

import { Spinner } from '../Spinner'
import { colors, shadow } from '../style'
import { Txt } from '../Txt'
import { Overlay } from './Overlay'

/** Blocks all presses on the screen during a task. The back button still works. */
export function PageLoading({ visible, text }: { visible: boolean; text?: string }) {
  // Each showing mounts a new `Overlay`, which draws a new `order`. Only a missing `text` gets the
  // default; an empty one is kept.
  return visible ? <LoadingLayer text={text ?? $t('text.loading')} /> : null
}

/**
 * The text is both visible and the label of the overlay.
 */
function LoadingLayer({ text }: { text: string }) {
  return (
    <Overlay layer="loading" role="alert" label={text}>
      <View style={styles.dim}>
        <View style={styles.box}>
          <Spinner silent size="large" />
          <Txt style={styles.text}>{text}</Txt>
        </View>
      </View>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.dim },
  box: {
    minWidth: 120,
    maxWidth: '80%',
    alignItems: 'center',
    padding: 24,
    borderRadius: 12,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
  text: { marginTop: 12, fontSize: 16, color: '#333', textAlign: 'center' },
})
