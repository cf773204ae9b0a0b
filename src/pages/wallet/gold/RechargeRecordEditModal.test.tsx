/*
 * Mounts the sheet with the real store and a stubbed mall API, opens it through its ref as a
 * parent would, and follows one path: the rate list fails, the member retries, and the converted
 * amount replaces the button.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { createRef } from 'react'
import { Provider } from 'react-redux'

import { initLanguage } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import { store } from '@/store/store'

import { RechargeRecordEditModal, type RecordEditHandle } from './RechargeRecordEditModal'

jest.mock('@/components/upload/UploadCard', () => ({ UploadCard: () => null }))

beforeAll(() => initLanguage('en'))
beforeEach(() => void jest.useFakeTimers())

test('retries the conversion to gold if the exchange rates failed to load', async () => {
  jest
    .spyOn(mallApi, 'queryAllRateConfListByPage')
    .mockResolvedValueOnce({ success: false, msg: 'Busy' })
    .mockResolvedValue({ success: true, data: { dataList: [{ fromCurrencyCode: 'TWD' }] } })
  const calculate = jest.spyOn(mallApi, 'calculate').mockResolvedValue({ success: true, data: 22.5 })
  const sheet = createRef<RecordEditHandle>()
  render(
    <Provider store={store}>
      <RechargeRecordEditModal ref={sheet} onSuccess={() => {}} />
    </Provider>,
  )
  // The record names neither a currency nor a gold amount, so the form needs a rate for TWD before
  // it can convert 100. That makes the failed list visible as "Retry".
  act(() => sheet.current!.open({ id: 7, denomination: 100 }))

  fireEvent.press(await screen.findByText('Retry'))
  await screen.findByText('22.5', { exact: false })
  expect(calculate.mock.lastCall![0]).toMatchObject({
    param: { currentValue: 100, fromCurrencyCode: 'TWD' },
  })
  expect(screen.queryByText('Retry')).toBeNull()
})
