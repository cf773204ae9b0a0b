/*
 * Renders the cards with the app's own store and checks the texts that members see, so currency
 * conversion and the formatting of sales are covered together with the layout. The store isn't
 * reset between tests: rates and currencies set in one test remain for the next.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { Provider } from 'react-redux'

import { localStorage } from '@/base/storage'
import { setCurrencyList, setSelectedCurrencyCode, setShopInfor } from '@/store/app'
import { store } from '@/store/store'
import { useShortCurrency } from '@/utils/currency'

import { Txt } from '../Txt'
import { MallGoodsRowItem } from './MallGoodsRowItem'
import { ProductItem } from './ProductItem'

// `$t` returns the key itself, so tests can look for "text.sales" without depending on a
// translation.
jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))

const rate = (toCurrencyCode: string, exchangeRate: number) =>
  ({ fromCurrencyCode: 'CNY', toCurrencyCode, exchangeRate }) as never

test("cards show the price in the member's currency", () => {
  store.dispatch(setCurrencyList([rate('TWD', 4.45), rate('USD', 0.1389)]))
  // 12.5 × 4.45 = 55.625 is shown as 56, and 12.5 × 0.1389 = 1.73625 as 1.74. Yuan needs no rate,
  // and a price that isn't a number becomes 0.
  const cases = [
    ['CNY', '12.50', '¥12.5'],
    ['TWD', 12.5, 'NT$56'],
    ['USD', '12.50', 'US$1.74'],
    ['CNY', 'on request', '¥0'],
  ] as const
  for (const [currency, price, shown] of cases) {
    store.dispatch(setSelectedCurrencyCode(currency))
    const view = render(<ProductItem itemData={{ price }} />, { wrapper: Shop })
    expect(screen.getByText(shown)).toBeTruthy()
    view.unmount()
  }
})

test('shows more than 100 sales as "150+", and hides them if there are none', () => {
  // Exactly 100 gets no plus. "2万" is parsed as 2, so it also stays as it is.
  for (const [sales, shown] of [
    [150, '150+'],
    [100, '100'],
    ['2万', '2万'],
  ] as const) {
    const view = render(<MallGoodsRowItem itemData={{ price: 5, sales }} />, { wrapper: Shop })
    expect(screen.getByText(shown)).toBeTruthy()
    view.unmount()
  }
  // The string "0" is truthy, so it needs the numeric check in addition to the one for empty
  // values.
  for (const sales of [0, '0']) {
    render(<MallGoodsRowItem itemData={{ sales }} />, { wrapper: Shop })
    expect(screen.queryByText('text.sales')).toBeNull()
  }
})

test('stores the item for its details screen when it is pressed', () => {
  const item = { offerId: 7, platform: '1688', title: 'Cup' }
  render(<ProductItem itemData={item} />, { wrapper: Shop })
  fireEvent.press(screen.getByRole('button'))
  expect(JSON.parse(localStorage.getItem('fastGoodsItemData')!)).toEqual(item)
})

test("uses the symbol of the shop's currency", () => {
  const Label = () => {
    const { nowCurrencyCode, nowCurrencySymbol } = useShortCurrency()
    return <Txt>{`${nowCurrencyCode} ${nowCurrencySymbol}`}</Txt>
  }
  // A currency without a symbol shows its code twice, and an empty code falls back to yuan.
  for (const [defaultCurrencyCode, shown] of [
    ['TWD', 'TWD $'],
    ['JPY', 'JPY JP¥'],
    ['MYR', 'MYR MYR'],
    ['', 'CNY ¥'],
  ]) {
    store.dispatch(setShopInfor({ defaultCurrencyCode }))
    const view = render(<Label />, { wrapper: Shop })
    expect(screen.getByText(shown)).toBeTruthy()
    view.unmount()
  }
})

/**
 * Can stand below the tests, because their bodies run only after the module has loaded.
 */
const Shop = ({ children }: { children: React.ReactNode }) => <Provider store={store}>{children}</Provider>
