import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Provider } from 'react-redux'

import { Press } from '@/components/Press'
import { Txt } from '@/components/Txt'
import { initLanguage } from '@/i18n/language'
import { store } from '@/store/store'
import { showAlert } from '@/utils/messages'

import { parseFreightFees, parseOverAmounts, weightOrDash, weightWithUnit } from './feeDetails'
import { useFeeSheets } from './useFeeSheets'

jest.mock('@/utils/messages', () => ({ showAlert: jest.fn() }))
beforeAll(() => initLanguage('en'))
jest.useFakeTimers()
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation(() => {}))

test('formats weights, and returns no entries for invalid fee details', () => {
  expect([0, 1234, 125, 1005, null, 'x'].map((grams) => weightWithUnit(grams, 'KG'))).toEqual([
    '0.00 KG',
    '1.23 KG',
    '0.13 KG',
    '1.00 KG',
    '',
    '',
  ])
  expect([0, 1234, undefined].map(weightOrDash)).toEqual(['-', '1.23 kg', '-'])
  for (const text of [undefined, '', 'null', '{}', '{"detailList": 1}', '[', '"x"']) {
    expect([parseFreightFees(text), parseOverAmounts(text)]).toEqual([[], []])
  }
})

function Screen({ detail }: { detail: string }) {
  const { openDetailList, sheets } = useFeeSheets()
  return (
    <>
      <Press onPress={() => openDetailList(detail)}>
        <Txt>Freight</Txt>
      </Press>
      {sheets}
    </>
  )
}
const show = (detail: string) =>
  render(
    <Provider store={store}>
      <Screen detail={detail} />
    </Provider>,
  )

test('opens the entries of a fee, and then the parcels of an entry', () => {
  show(
    JSON.stringify([{ freightFee: 30, feeWeight: 1500, memberPackageList: [{ firstWaybillNo: 'SF900' }] }]),
  )
  fireEvent.press(screen.getByText('Freight'))
  expect(screen.getByText('1.50 KG')).toBeTruthy()
  fireEvent.press(screen.getByText('view'))
  expect(screen.getByText('SF900')).toBeTruthy()
})

test('translates texts of a fee that were not loaded at the start of the app', async () => {
  jest.spyOn(global, 'fetch').mockImplementation(async (_, init) => {
    const { texts } = JSON.parse(String(init?.body))
    const inEnglish = (text: string) => ({ sourceText: text, translatedText: `${text} in English` })
    return Response.json({ data: { results: texts.map(inEnglish) } })
  })
  show(JSON.stringify([{ productName: '海快', feeCalModeName: '重量' }]))
  fireEvent.press(screen.getByText('Freight'))
  await act(async () => {})
  screen.getByText('海快 in English')
  screen.getByText('重量 in English')
})

test('shows a message if a fee has no entries', () => {
  show('[]')
  fireEvent.press(screen.getByText('Freight'))
  expect(showAlert).toHaveBeenCalledWith('', 'No data currently')
})
