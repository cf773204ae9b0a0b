import { StyleSheet, View } from 'react-native'

import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

interface NothingLoadedProps {
  text: string
  onRetry: () => void
}

/** In place of content that did not come. */
export const NothingLoaded = ({ text, onRetry }: NothingLoadedProps) => (
  <View style={styles.block}>
    <Txt role="alert" numberOfLines={2} style={styles.text}>
      {text}
    </Txt>
    <Press onPress={onRetry} style={styles.retry}>
      <Txt style={styles.retryText}>{$t('actions.retry')}</Txt>
    </Press>
  </View>
)

const styles = StyleSheet.create({
  block: { alignItems: 'center', gap: space.m, paddingVertical: space.xxl, paddingHorizontal: space.xl },
  text: { ...type.body, color: colors.textSoft, textAlign: 'center' },
  retry: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.xl,
    borderWidth: 1,
    borderColor: colors.accent,
    borderRadius: radius.pill,
  },
  retryText: { ...type.body, color: colors.accent },
})
