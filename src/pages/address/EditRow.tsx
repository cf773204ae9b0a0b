import type { ReactNode } from 'react'
import { Platform, StyleSheet, View, type TextInputProps } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'

interface EditRowProps {
  /** Text of the label, or a control to show in its place. */
  label: ReactNode
  /** Whether the row is the first of its card. The other rows have a separator above. */
  first?: boolean
  /** Whether the value has several lines. The label is then aligned with the first line. */
  tall?: boolean
  /** Called when the label is pressed. Pressing the value should do the same. */
  onPress?: () => void
  children: ReactNode
}

/** Row of a form: label on the left, value on the right. */
export const EditRow = ({ label, first, tall, onPress, children }: EditRowProps) => (
  <View style={[styles.row, !first && styles.line, tall && styles.tall]}>
    {onPress ? (
      <Press frame onPress={onPress} style={styles.name}>
        <Txt style={styles.label}>{label}</Txt>
      </Press>
    ) : typeof label === 'string' ? (
      <Txt style={[styles.label, styles.narrow]}>{label}</Txt>
    ) : (
      label
    )}
    <View style={styles.value}>{children}</View>
  </View>
)

interface TextRowProps extends TextInputProps {
  label: string
  first?: boolean
}

export const TextRow = ({ label, first, multiline, ...field }: TextRowProps) => (
  <EditRow label={label} first={first} tall={multiline}>
    <TxtInput
      label={label}
      multiline={multiline}
      style={[editStyles.input, multiline && styles.lines]}
      {...field}
    />
  </EditRow>
)

export const editStyles = StyleSheet.create({
  text: { ...type.body, textAlign: 'right' },
  input: {
    height: touchTarget,
    textAlign: 'right',
    // Web: shortens long placeholders with an ellipsis, as native inputs do by default.
    ...(Platform.OS === 'web' && { textOverflow: 'ellipsis' }),
  },
})

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: tpx(50) },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
  tall: { alignItems: 'flex-start', paddingVertical: tpx(14) },
  name: { alignSelf: 'stretch', justifyContent: 'center', maxWidth: '45%' },
  label: { ...type.body, color: colors.textSoft },
  narrow: { maxWidth: '45%' },
  value: { flex: 1, minWidth: 0 },
  lines: { ...type.body, height: tpx(60), textAlignVertical: 'top' },
})
