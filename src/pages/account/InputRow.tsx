/*
 * Builds the icon-and-field rows of the account forms in layers. `FormRow` draws the frame,
 * `InputRow` puts a text field in it and tracks focus to highlight the frame, and the email and
 * password rows preset an `InputRow`. Props are spread last at each level, so a caller's value
 * replaces a preset.
 */
import { useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { ToggleIcon } from '@/components/ToggleIcon'
import { TxtInput, type TxtInputProps } from '@/components/TxtInput'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

/**
 * Holds no state: the caller decides when the row looks active, so controls other than a text
 * field can use the same frame.
 */
export function FormRow({ icon, active, children }: { icon: string; active?: boolean; children: ReactNode }) {
  return (
    <View style={[styles.row, active && styles.activeRow]}>
      <Picture source={loadImage(icon)} fit="contain" tint={colors.textFaint} style={styles.icon} />
      {children}
    </View>
  )
}

export interface InputRowProps extends TxtInputProps {
  icon: string
  /** Translation key of the field's name, which is part of the placeholder. */
  name: string
  /** Shown between the icon and the text field. */
  before?: ReactNode
  /**
   * Shown after the text field, at the end of the row; `PasswordRow` puts its visibility switch
   * here.
   */
  after?: ReactNode
}

/**
 * Because `field` is spread after the defaults, a caller that passes `onFocus` or `onBlur`
 * replaces the handlers that drive the highlight, and a passed `style` replaces `styles.field`
 * instead of adding to it.
 */
export function InputRow({ icon, name, before, after, ...field }: InputRowProps) {
  const [active, setActive] = useState(false)
  return (
    <FormRow icon={icon} active={active}>
      {before}
      <TxtInput
        placeholder={$t('messages.pleaseInput', { text: $t(name) })}
        autoCapitalize="none"
        autoCorrect={false}
        onFocus={() => setActive(true)}
        onBlur={() => setActive(false)}
        style={styles.field}
        {...field}
      />
      {after}
    </FormRow>
  )
}

export const EmailRow = (props: Omit<InputRowProps, 'icon' | 'name'>) => (
  <InputRow
    icon="email"
    name="text.email"
    keyboardType="email-address"
    autoComplete="email"
    textContentType="emailAddress"
    {...props}
  />
)

/**
 * `name` is optional here so that one component can serve the current, new and repeated password;
 * without it the placeholder uses `text.password`.
 */
export function PasswordRow(props: Omit<InputRowProps, 'icon' | 'name'> & { name?: string }) {
  // Each row has its own flag and starts hidden, so revealing one password leaves the others on
  // the same screen masked.
  const [hidden, setHidden] = useState(true)
  const eye = (
    <Press
      small
      role="switch"
      aria-checked={!hidden}
      label={$t('text.password')}
      onPress={() => setHidden(!hidden)}
    >
      <ToggleIcon
        isOn={!hidden}
        on={{ source: loadImage('eye'), tint: colors.textFaint }}
        off={{ source: loadImage('closeEye'), tint: colors.textFaint }}
        style={styles.icon}
      />
    </Press>
  )
  return <InputRow icon="lock" name="text.password" secureTextEntry={hidden} after={eye} {...props} />
}

/**
 * Both states have a border of the same width, and the idle one matches the background, so gaining
 * focus changes colours without shifting the layout.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: Math.max(touchTarget, tpx(48)),
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: colors.field,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  activeRow: { borderColor: colors.accent, backgroundColor: colors.surface },
  icon: { width: tpx(20), height: tpx(20) },
  field: { ...type.body, lineHeight: undefined, flex: 1, minWidth: 0, alignSelf: 'stretch' },
})
