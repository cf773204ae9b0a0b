/*
 * Draws a close button without an image: two thin bars, turned by 45 degrees in opposite
 * directions, form the cross.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'

import { Press } from './Press'

export interface CloseButtonProps {
  onPress: () => void
  color?: string
  disabled?: boolean
  style?: StyleProp<ViewStyle>
}

export function CloseButton({ onPress, color = '#000', disabled, style }: CloseButtonProps) {
  // Both bars share this style and lie on top of each other in the centre, since they are
  // positioned absolutely. They have no height, so the top and bottom borders alone make up their
  // thickness.
  const bar = [styles.bar, { borderColor: color }]
  return (
    <Press
      small
      label={$t('actions.close')}
      onPress={onPress}
      disabled={disabled}
      style={[styles.button, style]}
    >
      <View style={[bar, { transform: [{ rotate: '45deg' }] }]} />
      <View style={[bar, { transform: [{ rotate: '-45deg' }] }]} />
    </Press>
  )
}

const styles = StyleSheet.create({
  button: { width: tpx(30), height: tpx(30), alignItems: 'center', justifyContent: 'center' },
  // The cross consists of borders, since high-contrast themes remove backgrounds.
  bar: { position: 'absolute', width: tpx(20), borderWidth: tpx(1), borderRadius: 1 },
})
