/*
 * Draws a centred column with a spinner, a text and a refresh button, and keeps no state:
 * `errorKey` alone switches from loading to failure, and `retry` is the parent's.
 */
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import { Spinner } from '@/components/Spinner'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

/** Shown while the shop's data are loading. If they failed to load, shows the error. */
export function StartView({ errorKey, retry }: { errorKey?: string; retry: () => void }) {
  // The button is there in both cases, so a member can also retry while a load is pending. An
  // error only removes the spinner and replaces the text.
  return (
    <View style={styles.full}>
      {errorKey ? null : <Spinner silent size="large" />}
      <Txt style={styles.text}>{$t(errorKey ?? 'text.loadingBaseData')}</Txt>
      <PrimaryButton text={$t('actions.refresh')} onPress={retry} style={styles.button} />
    </View>
  )
}

const styles = StyleSheet.create({
  full: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
    padding: space.xl,
  },
  text: { ...type.body, color: colors.textSoft, marginTop: space.m, textAlign: 'center' },
  button: { marginTop: space.l },
})
