import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { codeField } from '@/components/TxtInput'
import { $t } from '@/i18n/language'

import type { EmailCode } from './emailCode'
import { InputRow, type InputRowProps } from './InputRow'

interface EmailCodeRowProps extends Omit<InputRowProps, 'icon' | 'name'> {
  icon?: string
  /** The e-mail address that receives the code. */
  email: string
  code: EmailCode
  sendText: string
  /** Makes the placeholder smaller, to leave space for a long button text. */
  tight?: boolean
}

/** Text field for a verification code, with a button that sends the code by e-mail. */
export function EmailCodeRow({ icon = 'lock', email, code, sendText, tight, ...field }: EmailCodeRowProps) {
  const { sending, send } = code
  const secondsLeft = code.waitFor(email)
  return (
    <InputRow
      icon={icon}
      name="text.verificationCode"
      {...codeField}
      after={
        <Press small disabled={sending || secondsLeft > 0} onPress={() => send(email)} style={styles.button}>
          <Txt style={styles.text}>
            {sending ? $t('messages.sending') : secondsLeft ? `${secondsLeft}s` : sendText}
          </Txt>
        </Press>
      }
      {...field}
      style={[styles.field, tight && !field.value && styles.tight]}
    />
  )
}

const styles = StyleSheet.create({
  field: { flex: 1, minWidth: 0, alignSelf: 'stretch' },
  tight: { fontSize: tpx(11) },
  button: { maxWidth: tpx(96) },
  text: { ...type.caption, fontWeight: '600', color: colors.accent, textAlign: 'right' },
})
