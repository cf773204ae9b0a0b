import type { ReactNode } from 'react'
import { Platform, StyleSheet, View, type TextInputProps } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'

interface EditRowProps {
  /** A text, or a field that stands in its place. */
  label: ReactNode
  /** No line parts the first row from the card's edge. */
  first?: boolean
  /** The value has several lines; the label stands beside the first. */
  tall?: boolean
  /** What a press on the value does: one on its name does the same. */
  onPress?: () => void
  children: ReactNode
}

/** A fact of the address: its name at the left, its value at the right. */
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
    // Phones shorten a long placeholder by themselves.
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
