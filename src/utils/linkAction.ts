import { Platform } from 'react-native'

import { $emit, emitFromDesign } from '@/base/events'
import { evaluateExpression } from '@/base/expression'
import type { ClickAction } from '@/config/stateTypes'
import { openUrl } from '@/platform/openUrl'

import { copyText } from './copyText'
import { showAlert } from './messages'
import { getback, haveTokenToNav, openNaiveOrUmp, openReadHtml } from './navigation'
import { navigationService } from './navigationService'

/** Whether an element with this action can be pressed. */
export const checkClickActionIsAnbled = (action?: ClickAction | null): boolean =>
  Boolean(action && (action.value || action.type === 'getBack'))

/**
 * Calls a method of the screen with the given page key. `call` is "pageKey.method.argument"; `methodArgs` begins with
 * the method's name.
 */
function callPageMethod(call: string) {
  if (call.indexOf('.') < 1) return
  const [pageKey, ...methodArgs] = call.split('.')
  $emit(`page_${pageKey}`, { methodName: methodArgs[0], methodArgs })
}

function evaluateQuietly(expression: string) {
  try {
    evaluateExpression(expression, { bindData: {} })
  } catch (error) {
    console.warn('A link expression failed:', (error as Error).message)
  }
}

function emitQuietly(name: string) {
  try {
    emitFromDesign(name)
  } catch (error) {
    console.warn('A link event failed:', (error as Error).message)
  }
}

/** Runs the link action of a page-design element, a poster or a button of the shop. */
export function urlToPage(action?: ClickAction | null): void {
  if (!action) return
  if (action.type === 'getBack') return getback()
  // Page designs may contain ids as numbers.
  const value = String(action.value ?? '').trim()
  if (!value) return

  switch (action.type) {
    case 'active':
    case 'webActive':
    case 'article':
      return navigationService.navigate('ActiveDetailPage', { id: value })
    case 'link':
      return Platform.OS === 'web' ? openUrl(value) : openReadHtml(value, '')
    case 'linkOpen':
      return openUrl(value)
    case 'appPage':
      return openNaiveOrUmp({ value })
    case 'isLoginToAppPage':
      return haveTokenToNav(() => openNaiveOrUmp({ value }))
    case 'copyText':
    case 'setClipboardData':
      return void copyText(value, 'text.copySuccess', 'common.copyFailed')
    case 'pageMethods':
      return callPageMethod(value)
    case 'openDrawerPage':
      return $emit('openDrawer', value)
    case 'showModal':
      return showAlert('系统提示', value, [{ text: '确定' }])
    case 'evalAction':
      return evaluateQuietly(value)
    case 'emitEvent':
      return emitQuietly(value)
  }
}
