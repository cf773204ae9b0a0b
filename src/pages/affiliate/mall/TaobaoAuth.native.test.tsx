/*
 * Takes one rendered binding screen through five checks of the account, using the real store and
 * prepared replies of `getUserInfo`.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { Provider } from 'react-redux'

import { localStorage } from '@/base/storage'
import { tokenKey } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import { store } from '@/store/store'
import { showToast } from '@/utils/messages'

import TaobaoAuth from './TaobaoAuth'

// Returning the key makes button and message texts independent of the language.
jest.mock('@/i18n/language', () => ({ ...jest.requireActual('@/i18n/language'), $t: (key: string) => key }))
jest.mock('@/utils/messages', () => ({ showToast: jest.fn() }))
jest.mock('@/services/mallRequest', () => ({
  ...jest.requireActual('@/services/mallRequest'),
  collectionUserToMallUser: async () => ({}),
}))

test('reports a bound or unbound account only after a check', async () => {
  localStorage.setItem(tokenKey, 'T')
  const member = jest.spyOn(mainApi, 'getUserInfo')
  // `taobaoBinding` recognises Taobao by `thirdParty` 3.
  const bound = { success: true, data: { id: 5, extendList: [{ thirdParty: 3 }] } }
  const unbound = { success: true, data: { id: 5, extendList: [] } }
  render(
    <Provider store={store}>
      <TaobaoAuth />
    </Provider>,
  )
  // The order matters: all rows share one store, so each starts from the binding that the previous
  // row left. The failed request in the third row must leave the account bound for the fourth.
  for (const [button, response, message] of [
    ['actions.binding ›', unbound, 'bindFailed'],
    ['actions.binding ›', bound, 'bindSuccess'],
    ['actions.unbinding ›', undefined, 'networkError'],
    ['actions.unbinding ›', bound, 'unbindFailed'],
    ['actions.unbinding ›', unbound, 'unbindSuccess'],
  ] as const) {
    if (response) member.mockResolvedValueOnce(response as never)
    else member.mockRejectedValueOnce(new TypeError('lost'))
    fireEvent.press(screen.getByText(button))
    // Neighbouring rows expect different messages, so an earlier toast can't satisfy this.
    await waitFor(() => expect(showToast).toHaveBeenLastCalledWith(`messages.${message}`))
  }
})
