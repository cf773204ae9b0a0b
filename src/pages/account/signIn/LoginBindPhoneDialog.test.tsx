/*
 * Runs the dialog through three openings with a mocked request: one with an extra field, one after
 * a success and one after a cancellation. The fields keep their text from step to step, so the
 * order of the steps matters.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { createRef } from 'react'

import { mainApi } from '@/services/mainApi'

import { LoginBindPhoneDialog, type BindPhoneHandle } from './LoginBindPhoneDialog'

// Labels and buttons are found by their translation keys, because `$t` returns the key unless a
// `text` value is given.
jest.mock('@/i18n/language', () => ({
  $t: (key: string, values?: { text?: string }) => values?.text ?? key,
  currentLanguage: () => 'en',
}))
jest.mock('@/services/mallApi', () => ({}))
jest.mock('@/services/mainApi', () => ({ mainApi: { bindPhone: jest.fn() } }))

jest.useFakeTimers()
/**
 * The asynchronous `act` also lets the mocked request's promises settle.
 */
const pass = () => act(async () => jest.advanceTimersByTime(1000))

test('binds a phone number once, but not after an error response or a cancellation', async () => {
  const bind = jest.mocked(mainApi.bindPhone)
  const dialog = createRef<BindPhoneHandle>()
  const onBound = jest.fn()
  render(<LoginBindPhoneDialog ref={dialog} onBindSuccess={onBound} />)
  const open = async (extra?: Record<string, unknown>) => {
    act(() => dialog.current!.openDialog(extra))
    await pass()
  }
  const type = (field: string, text: string) => fireEvent.changeText(screen.getByLabelText(field), text)
  const press = (text: string) => fireEvent.press(screen.getByText(text))

  // This number must win over the typed `0912` in the request.
  await open({ phoneNo: '886912' })
  type('text.phone', '0912')
  press('actions.confirm')
  expect(bind).not.toHaveBeenCalled()
  type('text.smsCode', '123456')

  // The first confirmation is rejected, the second succeeds with the same fields.
  bind.mockResolvedValueOnce({ success: false }).mockResolvedValueOnce({ success: true })
  press('actions.confirm')
  await pass()
  expect(onBound).not.toHaveBeenCalled()
  press('actions.confirm')
  await pass()
  expect(bind).toHaveBeenCalledTimes(2)
  expect(bind).toHaveBeenLastCalledWith({ phoneNo: '886912', smsCode: '123456' })
  expect(onBound).toHaveBeenCalledTimes(1)
  expect(screen.queryByText('login.bindPhone')).toBeNull()

  // A success keeps the typed number, a cancellation clears it.
  await open()
  expect(screen.getByLabelText('text.phone').props.value).toBe('0912')
  press('actions.cancel')
  await pass()
  await open()
  expect(screen.getByLabelText('text.phone').props.value).toBe('')
})
