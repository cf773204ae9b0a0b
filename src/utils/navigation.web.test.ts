/*
 * Checks that, with no screen to go back to, `saveGetback` opens the main tabs at first and steps
 * back in the browser once its history has an entry.
 */
import { saveGetback } from './navigation'
import { navigationService } from './navigationService'

test('going back from the only screen uses the browser history, or opens the main tabs', () => {
  const resetRoot = jest.fn()
  navigationService.setTopLevelNavigator({
    isReady: () => true,
    canGoBack: () => false,
    dispatch: () => {},
    resetRoot,
    // `getback` resets to the main tabs only if the first route has another name, as here.
    getRootState: () => ({ routes: [{ name: 'CartList' }] }) as never,
    getCurrentRoute: () => undefined,
  })
  const back = jest.spyOn(window.history, 'back').mockImplementation(() => {})
  const lone = { canGoBack: () => false, goBack: jest.fn() }

  saveGetback(lone)
  expect(back).not.toHaveBeenCalled()
  expect(resetRoot).toHaveBeenCalledWith({ index: 0, routes: [{ name: 'MainTabs', params: {} }] })

  window.history.pushState({}, '', '#cart')
  saveGetback(lone)
  expect(back).toHaveBeenCalledTimes(1)
  expect(resetRoot).toHaveBeenCalledTimes(1)
  expect(lone.goBack).not.toHaveBeenCalled()
})
