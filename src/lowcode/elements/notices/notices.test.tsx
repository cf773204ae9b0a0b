/*
 * Runs `ArticleScroller` and `NoticesBar` against a mocked list of notices and a fake clock. Each
 * test sets the answer with `mockNotices` before it renders, lets the loading finish, and then
 * moves the clock or taps. Storage and the popup flag are reset before each test, but `mockState`
 * is not, so the member that the last test signs in stays.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'

import { localStorage } from '@/base/storage'
import { runtimeFlags } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import { urlToPage } from '@/utils/linkAction'

import { ArticleScroller } from './ArticleScroller'
import { NoticesBar } from './NoticesBar'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'en' }))
jest.mock('@/services/mainApi', () => ({ mainApi: { getNoticesList: jest.fn() } }))
/**
 * Jest hoists the mocks above this line and lets their factories use outer variables whose names
 * start with `mock`. The object is read when a component selects from it, so changes to it take
 * effect on the next render.
 */
const mockState = { user: { id: 1 } }
jest.mock('@/store/hooks', () => ({ useAppSelector: (select: any) => select(mockState) }))
jest.mock('@/utils/linkAction', () => ({ urlToPage: jest.fn() }))
jest.mock('@/components/html/HtmlRender', () => ({ HtmlRender: () => null }))
jest.mock('react-native-teleport', () => ({ Portal: ({ children }: any) => children }))
// Midnight in local time. An end at 23:59:59 on 14 January has passed by one second, while one on
// 15 January is still ahead.
jest.useFakeTimers({ now: new Date(2026, 0, 15) })

const notice = (id: number, more = {}) => ({
  id,
  title: `Notice ${id}`,
  content: 'x',
  status: 1,
  type: 0,
  ...more,
})
const mockNotices = (...dataList: object[]) =>
  jest.mocked(mainApi.getNoticesList).mockResolvedValue({ success: true, data: { dataList } } as any)
const show = async (config: object, copies = 1) => {
  render(
    <>
      {Array.from({ length: copies }, (_, key) => (
        <ArticleScroller key={key} config={config} bindData={{}} />
      ))}
    </>,
  )
  // The empty `act` lets the mocked promise resolve and the state updates that follow it render.
  await act(async () => {})
}
const wait = (time: number) => act(() => jest.advanceTimersByTime(time))
const windows = () => screen.queryAllByText('✕ actions.in3daysDontOpen').length
const title = () => screen.getByText(/^Notice/).props.children

beforeEach(() => {
  localStorage.clear()
  // `localStorage.clear()` doesn't reach this flag, which would carry over from one test to the
  // next.
  runtimeFlags.isOpenAppMsgDialog = false
})

test('current notices are shown in turn, starting with the second one', async () => {
  const past = { startTime: '2026-01-01 00:00:00', endTime: '2026-01-14 23:59:59' }
  mockNotices(
    notice(1),
    notice(9, past),
    notice(2, { ...past, endTime: '2026-01-15 23:59:59' }),
    notice(3),
    notice(8, { status: 0 }),
  )
  await show({ asyncQebSystem: true, autoOpenPopup: true, selectNotices: [notice(7)] })
  // The waits add up, and each title is read after its wait. Notice 9 has ended and notice 8 has
  // status 0, which leaves 1, 2 and 3, shown in the order 2, 3, 1, 2.
  const seen = [0, 5000, 5000, 5000].map((time) => (wait(time), title()))
  expect(seen).toEqual(['Notice 2', 'Notice 3', 'Notice 1', 'Notice 2'])
  expect(windows()).toBe(0)
})

test('only one popup opens without a tap, and none for three days if the member turns that off', async () => {
  mockNotices(notice(1))
  await show({ asyncQebSystem: true }, 2)
  wait(100)
  expect(windows()).toBe(1)
  fireEvent.press(screen.getByText('✕ actions.in3daysDontOpen'))
  // Three days are 3 × 24 × 60 × 60 × 1000 ms. The exact comparison works because the fake clock
  // stands still between the tap and this line.
  expect(Number(localStorage.getItem('unOpenTime')) - Date.now()).toBe(259_200_000)
  screen.unmount()

  // With the flag reset, the stored time has to keep the popup shut. The tap below shows that it
  // doesn't block opening by hand.
  runtimeFlags.isOpenAppMsgDialog = false
  await show({ asyncQebSystem: true })
  wait(100)
  expect(windows()).toBe(0)
  fireEvent.press(screen.getByText('Notice 1'))
  expect(windows()).toBe(1)
})

test('a notice that was selected in the page designer opens its link or its text', async () => {
  // Has neither link nor text, so both must come from the loaded notice. The answer changes
  // between the two taps, so the second one passes only if the tap loads the notice again.
  const selectNotices = [{ id: 5, title: 'Notice 5' }]
  mockNotices(notice(5, { type: 1, linkArg: 'https://shop.test/5' }))
  await show({ selectNotices })
  await act(async () => void fireEvent.press(screen.getByText('Notice 5')))
  expect(urlToPage).toHaveBeenCalledWith({ type: 'link', value: 'https://shop.test/5' })
  expect(windows()).toBe(0)

  mockNotices(notice(5))
  await act(async () => void fireEvent.press(screen.getByText('Notice 5')))
  expect(windows()).toBe(1)
})

test('after another member has signed in, the newest notice opens in a popup', async () => {
  mockNotices(notice(1), notice(2))
  render(<NoticesBar />)
  await act(async () => {})
  // Moves to index 1. If that index survived the change of member, it would point past the end of
  // the next list, which has one notice.
  fireEvent.press(screen.getByText('actions.viewNext'))
  fireEvent.press(screen.getByText('actions.close'))

  mockNotices(notice(3))
  mockState.user.id = 2
  screen.rerender(<NoticesBar />)
  await act(async () => {})
  expect(screen.getByRole('heading', { name: 'Notice 3' })).toBeTruthy()
})
