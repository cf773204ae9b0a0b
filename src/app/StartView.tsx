import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

/** Stands until the shop's data are there; after a failed start the member can try again. */
export function StartView({ failure, retry }: { failure?: string; retry: () => void }) {
  return (
    <View style={styles.full}>
      {failure ? null : <ActivityIndicator size="large" color={colors.accent} />}
      <Txt style={styles.text}>{$t(failure ?? 'text.loadingBaseData')}</Txt>
      <Press label={$t('actions.refresh')} onPress={retry} style={styles.button}>
        <Txt style={styles.buttonText}>{$t('actions.refresh')}</Txt>
      </Press>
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
  button: {
    marginTop: space.xl,
    paddingHorizontal: space.xl,
    minHeight: 44,
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: colors.accent,
  },
  buttonText: { ...type.button, color: colors.onAccent },
})
