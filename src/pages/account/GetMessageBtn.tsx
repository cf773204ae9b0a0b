import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { getShopId } from '@/config/site'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { showError } from '@/utils/errors'

import { ImageCodePrompt, type ImageCodePromptHandle } from './ImageCodePrompt'
import { useCountdown } from './useCountdown'

export interface GetMessageHandle {
  /** Asks for an image code, then sends the SMS. */
  getMessage: () => Promise<void>
}

interface GetMessageBtnProps {
  ref?: Ref<GetMessageHandle>
  /** Phone number with its dialling code, or an empty string. */
  phoneNo: string
  /** Called before the code is sent. If the result is `false`, no code is sent. */
  onCheckPhoneReal?: () => Promise<boolean>
  onSuccess?: () => void
}

/**
 * Button that sends a verification code by SMS, and then shows the seconds until the member can request another code.
 */
export function GetMessageBtn({ ref, phoneNo, onCheckPhoneReal, onSuccess }: GetMessageBtnProps) {
  const prompt = useRef<ImageCodePromptHandle>(null)
  const [sending, setSending] = useState(false)
  const { secondsLeft, start } = useCountdown()
  const isWaiting = sending || secondsLeft > 0

  const sendCode = async () => {
    const imageCode = await prompt.current?.ask('wallets.pleaseInputCorrectImageCodeToGetSmsCode')
    if (!imageCode) return
    const param = { shopId: getShopId(), phoneNo, verifyCode: imageCode.code }
    const reply = await mainApi.sendSmsCode({ param }, { quiet: true })
    // A successful response with a negative result contains the reason.
    if (!reply?.data) throw { ...reply, success: false }
    start(imageCode.ttl || undefined)
    onSuccess?.()
  }
  /** Runs `work`, except while a code is being sent and during the countdown. */
  const run = async (work: () => Promise<void>) => {
    if (isWaiting) return
    setSending(true)
    await work().catch((failure) => showError(failure, 'messages.failedToSendVerificationCode'))
    setSending(false)
  }
  const press = () =>
    run(async () => {
      if (!onCheckPhoneReal || (await onCheckPhoneReal())) await sendCode()
    })
  useImperativeHandle(ref, () => ({ getMessage: () => run(sendCode) }))

  const disabled = isWaiting || !phoneNo
  const text = sending ? $t('messages.sending') : secondsLeft ? `${secondsLeft}s` : $t('actions.getCode')
  return (
    <>
      <Press small disabled={disabled} onPress={press} style={styles.button}>
        <Txt style={styles.text}>{text}</Txt>
      </Press>
      <ImageCodePrompt ref={prompt} />
    </>
  )
}

const styles = StyleSheet.create({
  button: { minWidth: tpx(64), alignItems: 'flex-end' },
  text: { ...type.strong, color: '#333' },
})
