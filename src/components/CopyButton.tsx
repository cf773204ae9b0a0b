import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { copyText } from '@/utils/copyText'

import { Picture } from './Picture'
import { Press } from './Press'
import { colors } from './style'

interface CopyButtonProps {
  /** Copied text. */
  text: string
  /** Name of the copied thing, for the screen reader. */
  of?: string
  /** Translation key of the confirmation. */
  doneKey?: string
  style?: StyleProp<ViewStyle>
}

/** Icon button beside a number or an address. */
export const CopyButton = ({ text, of = '', doneKey, style }: CopyButtonProps) => (
  <Press
    small
    label={`${$t('actions.copy')} ${of}`.trim()}
    onPress={() => void copyText(text, doneKey)}
    style={style}
  >
    <Picture source={loadImage('copy')} fit="contain" tint={colors.textFaint} style={styles.icon} />
  </Press>
)

const styles = StyleSheet.create({ icon: { width: tpx(14), height: tpx(14) } })
