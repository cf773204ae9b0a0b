import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { RadioGroup } from '@/components/select/RadioGroup'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput, type TxtInputProps } from '@/components/TxtInput'
import { $t } from '@/i18n/language'
import { EditRow, editStyles } from '@/pages/address/EditRow'

/** Label of a required field. */
export const RequiredLabel = ({ children }: { children: string }) => (
  <Txt style={styles.label}>
    <Txt style={{ color: colors.danger }}>* </Txt>
    {children}
  </Txt>
)

interface RequiredTextProps extends TxtInputProps {
  label: string
  first?: boolean
}

export const RequiredText = ({ label, first, ...field }: RequiredTextProps) => (
  <EditRow label={<RequiredLabel>{label}</RequiredLabel>} first={first}>
    <TxtInput label={label} style={editStyles.input} {...field} />
  </EditRow>
)

const typeKeys: Record<string, string> = {
  '1': 'invoice.personalNonEnterprise',
  '2': 'invoice.enterprise',
}

export const titleTypeText = (titleType: unknown) => $t(typeKeys[String(titleType)] ?? typeKeys['1'])

interface TypeChoiceProps {
  label: ReactNode
  /** Codes of the buyer types, in the order in which the options are shown. */
  types: string[]
  value: string
  onChange: (titleType: string) => void
}

/** Selects whether the buyer is a person or a business. The options are below the label, since their names are long. */
export const TypeChoice = ({ label, types, value, onChange }: TypeChoiceProps) => (
  <View style={styles.choice}>
    {label}
    <RadioGroup
      options={types.map((titleType) => ({ value: titleType, text: titleTypeText(titleType) }))}
      value={value}
      onChange={onChange}
      gap={8}
      size="large"
      activeOptionStyle={styles.chosen}
      activeTextStyle={{ color: colors.accent }}
    />
  </View>
)

const styles = StyleSheet.create({
  label: { ...type.body, color: colors.textSoft, flexShrink: 1 },
  choice: { gap: space.s, paddingVertical: space.m },
  chosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
})
