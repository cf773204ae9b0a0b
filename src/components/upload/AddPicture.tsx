/*
 * Draws the dashed box with a plus icon that the upload fields show while another image can be
 * added.
 */
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors } from '../style'

/**
 * `style` comes after the box's own styles and can override them. Callers pass the size and
 * corners with it, as the box itself sets neither.
 */
export function AddPicture({ onPress, style }: { onPress: () => void; style?: StyleProp<ViewStyle> }) {
  return (
    <Press label={`${$t('common.add')} ${$t('text.image')}`} onPress={onPress} style={[styles.box, style]}>
      <Picture source={loadImage('plusIcon')} tint={colors.textFaint} fit="contain" style={styles.plus} />
    </Press>
  )
}

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.placeholder,
    backgroundColor: colors.field,
  },
  plus: { width: tpx(20), height: tpx(20) },
})
