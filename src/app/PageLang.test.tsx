import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Provider } from 'react-redux'

import { localStorage } from '@/base/storage'
import { currentLanguage, initLanguage } from '@/i18n/language'
import { setCurrencyList } from '@/store/app'
import { getStore, store } from '@/store/store'

import { PageLang } from './PageLang'

jest.mock('@/config/site', () => ({
  ...jest.requireActual('@/config/site'),
  siteConfigs: { isInitLang: true },
}))

const onLangChange = jest.fn()
const open = () =>
  render(
    <Provider store={store}>
      <PageLang onLangChange={onLangChange} />
    </Provider>,
  )
const tile = (name: RegExp) => screen.getByRole('radio', { name })
const confirm = () => act(async () => fireEvent.press(screen.getByText('確認(Confirm)')))

test('new members select language and currency once', async () => {
  await initLanguage('ja')
  const rates = ['USD', 'XAF', 'TWD'].map((toCurrencyCode) => ({ fromCurrencyCode: 'CNY', toCurrencyCode }))
  act(() => void store.dispatch(setCurrencyList(rates as never)))
  open()
  expect(tile(/繁體中文/)).toBeChecked()
  const codes = screen.getAllByText(/^[A-Z]{3}$/).map((code) => code.props.children)
  expect(codes).toEqual(['CNY', 'TWD', 'USD', 'XAF'])

  fireEvent.press(tile(/English/))
  fireEvent.press(tile(/XAF XAF/))
  await confirm()
  expect([currentLanguage(), localStorage.getItem('appLanguage')]).toEqual(['en', 'en'])
  expect(getStore().app.selectedCurrencyCode).toBe('XAF')
  expect(onLangChange).toHaveBeenCalledWith('en')
  expect(screen.queryByRole('radio')).toBeNull()
  open()
  expect(screen.queryByRole('radio')).toBeNull()
})
