/*
 * Draws a spinner above a line of text, by default the translated loading message; it keeps no
 * state, so the caller decides when it goes away.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

/** Stands where the content will be. */
export const Waiting = ({ text = $t('messages.loading') }: { text?: string }) => (
  <View role="status" style={styles.waiting}>
    <ActivityIndicator color={colors.accent} />
    <Txt style={styles.text}>{text}</Txt>
  </View>
)

const styles = StyleSheet.create({
  waiting: { alignItems: 'center', gap: space.m, paddingVertical: space.xxl },
  text: { ...type.body, color: colors.textFaint },
})
