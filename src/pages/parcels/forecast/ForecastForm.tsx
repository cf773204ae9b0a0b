import type { ReactNode } from 'react'
import { Platform, StyleSheet, View, type TextInputProps } from 'react-native'

import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { AutoHeightTextInput, type AutoHeightTextInputProps } from '@/components/form/AutoHeightTextInput'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'

interface ForecastFormProps {
  /** Shown above the cards of the form. */
  header: ReactNode
  children: ReactNode
  busy: boolean
  onSubmit: () => void
}

/** Layout of both forecast forms: a scrollable list of cards, and a submit button that stays visible. */
export function ForecastForm({ header, children, busy, onSubmit }: ForecastFormProps) {
  return (
    <>
      <FormScroll busy={busy} contentContainerStyle={styles.content}>
        {header}
        {children}
      </FormScroll>
      <StickyFooter>
        <PrimaryButton
          text={$t('common.submit')}
          busyText={$t('text.submiting')}
          busy={busy}
          onPress={onSubmit}
          style={styles.submit}
        />
      </StickyFooter>
    </>
  )
}

export const FormCard = ({ children }: { children: ReactNode }) => <View style={styles.card}>{children}</View>

interface FormRowProps {
  label: string
  /** Whether the row is the first content of its card. The first row has no line above. */
  isFirst?: boolean
}

export const FormRow = ({ label, isFirst, children }: FormRowProps & { children: ReactNode }) => (
  <View style={[styles.row, isFirst && styles.alone]}>
    <Txt style={styles.label}>{label}</Txt>
    {children}
  </View>
)

const pleaseEnter = (label: string) => $t('common.formCheck.pleaseEnter{field}', { field: label })

/** A row with a text field. By default, the placeholder contains the label. */
export const FieldRow = ({ label, ...field }: TextInputProps & { label: string }) => (
  <FormRow label={label}>
    <TxtInput label={label} placeholder={pleaseEnter(label)} style={formStyles.field} {...field} />
  </FormRow>
)

/** A row with a text field that grows with its text or placeholder. */
export const GrowingRow = ({ label, isFirst, ...field }: AutoHeightTextInputProps & FormRowProps) => (
  <FormRow label={label} isFirst={isFirst}>
    <AutoHeightTextInput label={label} placeholder={pleaseEnter(label)} style={styles.growing} {...field} />
  </FormRow>
)

/** A row with a calculated amount. Shows "--" if an input is not a number. */
export const TotalRow = ({ label, total }: { label: string; total: number }) => (
  <FormRow label={label}>
    <Txt style={styles.total}>{Number.isNaN(total) ? '--' : total}</Txt>
  </FormRow>
)

export const formStyles = StyleSheet.create({
  field: {
    flex: 1,
    minWidth: 0,
    height: touchTarget,
    textAlign: 'right',
    // Only needed on the web: native platforms truncate long placeholders by default.
    ...(Platform.OS === 'web' && { textOverflow: 'ellipsis' }),
  },
})

const styles = StyleSheet.create({
  content: { padding: space.m, gap: space.m },
  submit: { flex: 1 },
  card: { padding: space.l, borderRadius: radius.l, backgroundColor: colors.surface, ...shadow.card },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: tpx(48),
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  alone: { borderTopWidth: 0 },
  label: { ...type.body, flexShrink: 0, maxWidth: '55%', color: colors.textSoft },
  growing: { flex: 1, minWidth: 0, textAlign: 'right' },
  total: { ...type.strong, flex: 1, textAlign: 'right', color: colors.price },
})
