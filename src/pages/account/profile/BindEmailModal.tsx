/*
 * Lets a member bind an e-mail address that is confirmed by a code. The outer component owns the
 * sheet and the busy state, and the inner form owns the typed values, the suggested address and
 * the code request. On confirmation the form checks its input, sends address and code, writes the
 * address to the store and reports back, whereupon the sheet closes and the caller is told. A
 * failure at any of these steps leaves the sheet open, so the member can correct the input and try
 * again.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { Spinner } from '@/components/Spinner'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { codeField, TxtInput, type TxtInputProps } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import { sendOrVerify } from '@/services/sendOrVerify'
import { getTransfersTextByKey } from '@/services/translation'
import { store } from '@/store/store'
import { changeMember } from '@/store/user'
import { showToast } from '@/utils/messages'

import { useEmailCode } from '../emailCode'
import { showErrorAlert, showValidationError } from '../formAlerts'
import { validateEmailField, missing } from '../validation'
import { useFields } from '../useFields'
import { isOnRecord } from './profile'

interface BindEmailModalProps {
  ref?: Ref<PopupHandle>
  onClose?: () => void
  onBindSuccess?: () => void
}

export function BindEmailModal({ ref, onClose, onBindSuccess }: BindEmailModalProps) {
  const sheet = useRef<PopupHandle>(null)
  // Serves as the form's `key`. Each `open` raises it, say from 1 to 2, and React then mounts a
  // new form, so text typed during an earlier visit is gone and the form's hooks start afresh.
  const [openCount, setOpenCount] = useState(0)
  // The busy state lives here and not in the form because `canClose` needs it too: the sheet
  // refuses to be closed while a binding is under way.
  const [binding, run] = useBusy()
  const close = () => {
    sheet.current?.close()
    onClose?.()
  }
  // Callers get only `open` and `close`, not the sheet's own handle, because opening must also
  // renew the form and closing must also call `onClose`.
  useImperativeHandle(ref, () => ({
    open: () => {
      setOpenCount((count) => count + 1)
      sheet.current?.open()
    },
    close,
  }))
  return (
    <TitledSheet
      ref={sheet}
      title={$t('text.bindEmail')}
      height={tpx(400)}
      borderRadius={radius.l}
      showCloseButton
      canClose={() => !binding}
      onRequestClose={onClose}
    >
      <BindEmailForm
        key={openCount}
        {...{ binding, run }}
        onBound={() => {
          // The sheet closes first, so `onClose` runs before `onBindSuccess`.
          close()
          onBindSuccess?.()
        }}
      />
    </TitledSheet>
  )
}

interface BindEmailFormProps {
  binding: boolean
  run: ReturnType<typeof useBusy>[1]
  onBound: () => void
}

function BindEmailForm({ binding, run, onBound }: BindEmailFormProps) {
  const mallUser = useLoad(() => mallApi.queryCurrentUser({}, { quiet: true }))
  const { typed, field } = useFields({ email: undefined as string | undefined, code: '' })
  const { sending, waitFor, send } = useEmailCode()
  // `typed.email` stays `undefined` until the member edits the field, and until then the address
  // on record is shown. An emptied field holds '', which `??` keeps, so the recorded address
  // doesn't jump back in while the member clears it. The input's `value` must therefore be this
  // address and not the one from `field('email')`.
  const address = typed.email ?? mallUser.data?.dataList?.[0]?.email ?? ''
  // Depends on the address in the field: with 40 seconds left for one address, typing another
  // gives 0 and enables the button at once.
  const secondsLeft = waitFor(address)

  const bind = () =>
    run(async () => {
      const email = address.trim()
      const emailCode = typed.code.trim()
      // Only one problem is reported at a time, the address before the code. A code of nothing but
      // spaces is trimmed to '' and counts as missing.
      const problem = validateEmailField(email) ?? (emailCode ? undefined : missing('text.verificationCode'))
      if (problem) return showValidationError(problem)
      try {
        // A code works only once. After a lost response, the member's record shows whether the address was saved.
        const reply = await sendOrVerify(
          () => mainApi.bindUserEmail({ email, emailCode }, { quiet: true }),
          () => isOnRecord({ email }),
        )
        // A reply without `success` is thrown, so that a refusal and a failed request end in the
        // same alert.
        if (!reply?.success) throw reply
        showToast(getTransfersTextByKey(reply.msg) || $t('common.messages.bindSuccess'))
        // Updates the store before the sheet closes, so that screens reading the member from it
        // show the new address without waiting for another request.
        store.dispatch(changeMember({ email }))
        onBound()
      } catch (failure) {
        showErrorAlert(failure, 'common.messages.bindFail')
      }
    })
  return (
    <View style={styles.content}>
      <Txt style={styles.label}>{$t('text.email')}</Txt>
      {mallUser.loading ? (
        <View style={styles.field}>
          <Spinner />
        </View>
      ) : (
        <Field
          name="text.email"
          keyboardType="email-address"
          autoComplete="email"
          textContentType="emailAddress"
          {...field('email')}
          value={address}
        />
      )}
      <Txt style={styles.label}>{$t('text.verificationCode')}</Txt>
      <View style={styles.codeRow}>
        <Field name="text.verificationCode" {...codeField} {...field('code', bind)} />
        <Press disabled={sending || secondsLeft > 0} onPress={() => send(address)} style={styles.send}>
          {sending ? (
            <Spinner color={colors.onAccent} />
          ) : (
            <Txt numberOfLines={2} style={styles.sendText}>
              {secondsLeft ? `${secondsLeft}${$t('text.second')}` : $t('login.getMsgCode')}
            </Txt>
          )}
        </Press>
      </View>
      <PrimaryButton text={$t('actions.sure')} busy={binding} onPress={bind} style={styles.confirm} />
    </View>
  )
}

/**
 * `props` comes last, so a caller's settings, such as those in `codeField`, override the defaults
 * above it.
 */
const Field = ({ name, ...props }: TxtInputProps & { name: string }) => (
  <TxtInput
    placeholder={$t('common.formCheck.pleaseInput{field}', { field: $t(name) })}
    autoCapitalize="none"
    autoCorrect={false}
    style={styles.field}
    {...props}
  />
)

/**
 * The button for the code has a fixed width, so the row doesn't shift when its content changes
 * between label, spinner and countdown. The field beside it takes the remaining width, and
 * `minWidth: 0` lets it shrink below the width of its content.
 */
const styles = StyleSheet.create({
  content: { gap: space.s, paddingHorizontal: space.l },
  label: { ...type.body, color: colors.textSoft },
  field: {
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 0,
    height: tpx(48),
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  codeRow: { flexDirection: 'row', gap: space.s },
  send: {
    width: tpx(112),
    height: tpx(48),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  sendText: { ...type.caption, fontWeight: '600', color: colors.accent, textAlign: 'center' },
  confirm: { marginTop: space.l },
})
