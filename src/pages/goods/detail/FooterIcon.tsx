/*
 * Draws an icon with a one-line caption as a single pressable button, whose `isOn` decides both
 * the pressed state for accessibility and which image and tint are used. The component keeps no
 * state of its own, so the caller has to change `isOn` in answer to `onPress`.
 */
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, type } from '@/components/style'
import { ToggleIcon } from '@/components/ToggleIcon'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'

interface FooterIconProps {
  name: string
  /** Name of the image that is shown while `isOn` is true. */
  nameOn?: string
  text: string
  /**
   * When left out, `aria-pressed` stays undefined while the icon takes its off look.
   */
  isOn?: boolean
  disabled?: boolean
  onPress: () => void
}

/** A small icon button next to the buy buttons. */
export const FooterIcon = ({ name, nameOn = name, text, isOn, disabled, onPress }: FooterIconProps) => (
  <Press aria-pressed={isOn} disabled={disabled} onPress={onPress} style={styles.footIcon}>
    <ToggleIcon
      isOn={Boolean(isOn)}
      on={{ source: loadImage(nameOn), tint: '#FFA500' }}
      off={{ source: loadImage(name), tint: colors.textSoft }}
      style={styles.icon}
    />
    <Txt numberOfLines={1} style={type.caption}>
      {text}
    </Txt>
  </Press>
)

const styles = StyleSheet.create({
  footIcon: { alignItems: 'center', minWidth: tpx(44), gap: tpx(2) },
  icon: { width: tpx(20), height: tpx(20) },
})
