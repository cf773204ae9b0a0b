/*
 * Draws the heading row of a card, with the title at the start and, at the end, an accent-coloured
 * link that opens an alert with the import guide.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

/**
 * Takes no arguments, so the guide is the same on whichever card the head is placed; `tip` only
 * sets the text of the link.
 */
const explain = () =>
  showAlert($t('common.alert.prompt'), $t('messages.importGuide'), [{ text: $t('common.confirm') }])

/** Title of a card, with a link that explains the card. */
export const ForecastCardHead = ({ title, tip }: { title: string; tip: string }) => (
  <View style={styles.head}>
    <Txt style={styles.title}>{title}</Txt>
    <Press small onPress={explain} style={styles.tip}>
      <Picture source={loadImage('info')} fit="contain" tint={colors.accent} style={styles.icon} />
      <Txt style={styles.tipText}>{tip}</Txt>
    </Press>
  </View>
)

/**
 * Both texts may shrink, so a long title and a long tip wrap within the row instead of pushing
 * each other out.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  title: { ...type.subtitle, flexShrink: 1 },
  tip: { flexDirection: 'row', alignItems: 'center', gap: space.xs, flexShrink: 1 },
  icon: { width: tpx(14), height: tpx(14) },
  tipText: { ...type.caption, flexShrink: 1, color: colors.accent },
})
