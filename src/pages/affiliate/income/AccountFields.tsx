/*
 * Renders two labelled inputs for a withdrawal account while the form itself stays in the parent.
 * Each edit calls `onChange` with an object that holds just the edited key, such as `{ account:
 * 'abc' }`. The parent therefore has to merge it into its form, because storing it as the whole
 * form would drop the other value.
 */
import { StyleSheet, View } from 'react-native'

import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput, type TxtInputProps } from '@/components/TxtInput'
import { $t } from '@/i18n/language'

import type { AccountForm } from './withdrawalAccount'

interface AccountFieldsProps {
  form: AccountForm
  onChange: (change: Partial<AccountForm>) => void
}

/** Fields for the name and account at Alipay. */
export const AccountFields = ({ form, onChange }: AccountFieldsProps) => (
  <>
    <Field
      label={$t('wallets.name')}
      value={form.realName}
      placeholder={$t('wallets.inputNameTip')}
      onChangeText={(realName) => onChange({ realName })}
    />
    <Field
      label={$t('wallets.account')}
      value={form.account}
      autoCapitalize="none"
      autoCorrect={false}
      placeholder={$t('wallets.inputAccountTip')}
      onChangeText={(account) => onChange({ account })}
    />
  </>
)

/**
 * The label goes to the input as well as to the text beside it. The other props are spread last,
 * so a `style` passed in would replace `styles.field` and its flex sizing instead of adding to it.
 */
const Field = ({ label, ...props }: TxtInputProps) => (
  <View style={styles.row}>
    <Txt style={styles.label}>{label}</Txt>
    <TxtInput label={label} style={styles.field} {...props} />
  </View>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  label: { ...type.body, color: colors.textSoft },
  field: { flex: 1, minWidth: 0, height: touchTarget + 4, fontSize: type.body.fontSize },
})
