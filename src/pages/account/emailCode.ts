import { useRef, useState } from 'react'

import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { showToast } from '@/utils/messages'

import { currentShopId } from './currentShop'
import { showErrorAlert, showValidationError } from './formAlerts'
import { validateEmailField } from './validation'
import { useCountdown } from './useCountdown'

export interface EmailCode {
  sending: boolean
  /** Whether the latest code was sent to this e-mail address. */
  isSentTo: (address: string) => boolean
  /**
   * Seconds until another code can be sent to this address. There is no delay for other addresses, so that members can
   * correct a typing error.
   */
  waitFor: (address: string) => number
  send: (address: string) => Promise<void>
}

/** Sends verification codes by e-mail, at most one per minute to the same address. */
export function useEmailCode({ showsSent = true } = {}): EmailCode {
  const { secondsLeft, start } = useCountdown()
  const [sending, setSending] = useState(false)
  const [sentTo, setSentTo] = useState('')
  const running = useRef('')
  const isScreenActive = useScreenActiveCheck()
  const isSentTo = (address: string) => Boolean(sentTo) && address.trim() === sentTo
  const waitFor = (address: string) => (isSentTo(address) ? secondsLeft : 0)

  async function send(typed: string) {
    const email = typed.trim()
    const problem = validateEmailField(email)
    if (problem) return showValidationError(problem)
    if (running.current === email || waitFor(email)) return
    running.current = email
    const isLatest = () => running.current === email
    setSending(true)
    try {
      const reply = await mainApi.sendEmailVerificationCode(
        { param: { email, shopId: currentShopId() } },
        { quiet: true },
      )
      if (!reply?.success) throw reply
      if (!isLatest()) return
      setSentTo(email)
      start()
      if (showsSent && isScreenActive()) showToast($t('messages.verificationCodeSent'))
    } catch (failure) {
      if (isLatest() && isScreenActive()) showErrorAlert(failure, 'messages.failedToSendVerificationCode')
    } finally {
      if (isLatest()) {
        running.current = ''
        setSending(false)
      }
    }
  }
  return { sending, isSentTo, waitFor, send }
}
