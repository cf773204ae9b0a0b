/*
 * Binds an Alipay account in three steps inside a sheet: account details, an image captcha, then
 * an SMS code. The outer component owns the sheet, the busy state and whether a code was ever
 * sent; `BindingSteps` owns the current step, the typed values and the countdown. Passing the
 * captcha sends the SMS and opens the last step, where a valid code leads to `saveAccount`. After
 * a successful save the member's data in the store is refreshed, the sheet closes and the parent
 * is told.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { parseFlag } from '@/base/json'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { useCountdown } from '@/pages/account/useCountdown'
import { mainApi } from '@/services/mainApi'
import type { MallUser } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppDispatch } from '@/store/hooks'
import { getInfoToMallUserInfo } from '@/store/user'
import { errorText, showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'

import { AccountFields } from './AccountFields'
import { ImageCodeStep } from './ImageCodeStep'
import { SimplerName } from './SimplerName'
import { SmsCodeStep } from './SmsCodeStep'
import { useKnownAccount } from './useKnownAccount'
import { saveAccount, type AccountForm } from './withdrawalAccount'

interface SetAliAccountPopupProps {
  ref?: Ref<PopupHandle>
  mallUser: MallUser
  onSetAliAccountSuccess?: () => void
  /** Called when the member closes the sheet, and after saving. */
  onClose?: () => void
}

/** Sets the Alipay account that receives the income. The member confirms it with a code sent by SMS. */
export function SetAliAccountPopup({
  ref,
  mallUser,
  onSetAliAccountSuccess,
  onClose,
}: SetAliAccountPopupProps) {
  const sheet = useRef<PopupHandle>(null)
  // Shared with the steps inside, so that a running task also keeps the member from closing the
  // sheet through `canClose`.
  const [busy, run] = useBusy()
  // Kept outside `BindingSteps`, so that it does not depend on how long the sheet's content stays
  // mounted. It only changes the wording of the code button.
  const [hasSentCode, setHasSentCode] = useState(false)
  useImperativeHandle(ref, () => ({
    open: () => sheet.current?.open(),
    close: () => sheet.current?.close(),
  }))
  // Used by the cancel button and after saving. The `close` offered through `ref` does not call
  // `onClose` itself.
  const close = () => {
    sheet.current?.close()
    onClose?.()
  }

  return (
    <TitledSheet
      ref={sheet}
      title={$t('wallets.bindAlipay')}
      height="70%"
      showCloseButton
      canClose={() => !busy}
      onRequestClose={onClose}
    >
      <BindingSteps
        {...{ mallUser, busy, run, hasSentCode, close }}
        onCodeSent={() => setHasSentCode(true)}
        onSaved={() => {
          close()
          onSetAliAccountSuccess?.()
        }}
      />
    </TitledSheet>
  )
}

interface StepsProps {
  mallUser: MallUser
  busy: boolean
  run: ReturnType<typeof useBusy>[1]
  hasSentCode: boolean
  onCodeSent: () => void
  onSaved: () => void
  close: () => void
}

function BindingSteps({ mallUser, busy, run, hasSentCode, onCodeSent, onSaved, close }: StepsProps) {
  const [step, setStep] = useState<'form' | 'imageCode' | 'smsCode'>('form')
  // Holds only the fields the member has changed, so that the others can still be filled in once
  // the known account has loaded.
  const [typed, setTyped] = useState<Partial<AccountForm>>({})
  const { secondsLeft, start } = useCountdown()
  const dispatch = useAppDispatch()
  const phoneNo = mallUser.mobileNo ?? ''

  const { known, loading } = useKnownAccount(mallUser.userWithdrawalList)
  // Typed values win over loaded ones, whichever arrives first. If only `realName` was changed,
  // `account` still comes from `known`. A field the member has emptied stays empty, because its
  // key exists in `typed`.
  const form = { ...known, ...typed }
  const change = (more: Partial<AccountForm>) => setTyped({ ...typed, ...more })

  // With 42 seconds left the label is "42s". At 0 it asks for a code, or for another one if one
  // was sent before.
  const codeLabel = secondsLeft
    ? `${secondsLeft}s`
    : $t(hasSentCode ? 'login.reGetMsgCode' : 'login.getMsgCode')

  // Reports one problem at a time, the name before the account.
  const confirmAccount = () => {
    if (!form.realName) return showToast($t('wallets.inputNameTip'))
    if (!form.account) return showToast($t('wallets.inputAccountTip'))
    // Copies the prefilled values into `typed`, so that what is saved later is what the member
    // confirmed here, even if `known` changes in the meantime.
    setTyped(form)
    setStep('imageCode')
  }

  /** Checks the captcha and sends the SMS. If the captcha is wrong, `isSent` is missing. */
  const sendCode = async (verifyCode: string) => {
    const checked = await mainApi.validateImgCode({ param: { verifyCode } })
    // Stops before the SMS request, so a wrong captcha neither sends a message nor starts the
    // countdown.
    if (!parseFlag(checked.data)) return { isCorrect: false }
    // The back end checks the captcha again, and only accepts the latest one.
    const { data, msg } = await mainApi.sendSmsCode({ param: { phoneNo, verifyCode } })
    // The captcha was right but the message was not sent. The step and the countdown stay
    // unchanged, so the member can try again.
    if (!parseFlag(data)) return { isCorrect: true, isSent: false }
    onCodeSent()
    start()
    if (msg) showToast(getTransfersTextByKey(msg))
    setStep('smsCode')
    return { isCorrect: true, isSent: true }
  }

  // Checks the code first and then saves the account with the same phone number and code. Each
  // failure shows a message and leaves the member on this step with the form intact.
  const save = async (smsCode: string) => {
    if (!smsCode) return showToast($t('login.pleaseInputMsgCode'))
    try {
      const checked = await mainApi.validateSmsCode({ param: { phoneNo, smsCode } })
      if (!parseFlag(checked.data)) return showToast($t('login.msgCodeValidFail'))
      const reply = await saveAccount(form, { mobileNo: phoneNo, smsCode })
      // `saveAccount` sends its save request with the quiet option, so a refused save has to be
      // reported here.
      if (!reply.success) return showToast(errorText(reply, 'common.messages.updateFail'))
      // The fallback text is needed because `saveAccount` can return `{ success: true }` without a
      // message, when a request failed but the account turns out to be stored.
      showToast(getTransfersTextByKey(reply.msg) || $t('common.messages.updateSuccess'))
      // Not awaited, so the sheet closes without waiting for the refreshed data.
      void dispatch(getInfoToMallUserInfo())
      onSaved()
    } catch (error) {
      showError(error, 'common.messages.updateFail')
    }
  }

  return (
    <FormScroll busy={busy} contentContainerStyle={styles.content}>
      {step === 'form' ? (
        <>
          <Txt style={styles.tip}>{$t('wallets.pleaseInputAlipayAccountAndName')}</Txt>
          <AccountFields form={form} onChange={change} />
          <SimplerName name={form.realName} onChange={(realName) => change({ realName })} />
          <View style={styles.buttons}>
            <PrimaryButton text={$t('actions.sure')} busy={loading} onPress={confirmAccount} />
            <Press onPress={close} style={styles.cancel}>
              <Txt style={type.button}>{$t('actions.cancel')}</Txt>
            </Press>
          </View>
        </>
      ) : step === 'imageCode' ? (
        <ImageCodeStep {...{ busy, run, codeLabel, sendCode }} hasCooldown={secondsLeft > 0} />
      ) : (
        <SmsCodeStep
          {...{ busy, phoneNo, codeLabel }}
          onAskAgain={() => setStep('imageCode')}
          onConfirm={(code) => void run(() => save(code))}
        />
      )}
    </FormScroll>
  )
}

const styles = StyleSheet.create({
  content: { gap: space.m, paddingHorizontal: space.l, paddingBottom: space.xl },
  tip: { ...type.caption, color: colors.textSoft },
  buttons: { gap: space.xs, marginTop: space.m },
  cancel: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
})
