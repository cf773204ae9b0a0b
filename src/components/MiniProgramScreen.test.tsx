/*
 * Follows one link through `openNaiveOrUmp` in two situations: without a bridge the screen shows
 * the path, with a bridge the link goes there. The first half must run before `registerBridge`,
 * since it relies on the bridge being absent.
 */
import { act, fireEvent, render } from '@testing-library/react-native'

import { localStorage } from '@/base/storage'
import { tokenKey } from '@/config/site'
import { registerBridge } from '@/platform/bridges'
import { openNaiveOrUmp } from '@/utils/navigation'

import { MiniProgramScreen } from './MiniProgramScreen'

jest.mock('@/i18n/language', () => ({ $t: (key: string) => key, currentLanguage: () => 'zh-Hant' }))

const link = { value: '/pages/tools/ruler?unit=cm' }

test('opens a link in its mini program, or shows its path if there is no runtime for mini programs', () => {
  // Stored first, because the bridge is expected to receive it as `qzToken`.
  localStorage.setItem(tokenKey, 'secret')
  const view = render(<MiniProgramScreen />)
  act(() => openNaiveOrUmp(link))
  expect(view.getByText('/pages/tools/ruler')).toBeTruthy()
  fireEvent.press(view.getByLabelText('actions.back'))
  expect(view.queryByText('/pages/tools/ruler')).toBeNull()

  const open = jest.fn(async () => {})
  registerBridge('MiniProgramBridge', { open })
  act(() => openNaiveOrUmp(link, { from: 'home' }))
  // Expected twice, at the top level and in `extraData`. Unlike the path on the screen,
  // `redirectPath` keeps the query.
  const options = { redirectPath: link.value, qzToken: 'secret', setLocale: 'zh-Hant', from: 'home' }
  expect(open).toHaveBeenCalledWith(
    expect.any(String),
    expect.objectContaining({ ...options, debugModal: true, extraData: expect.objectContaining(options) }),
  )
})
