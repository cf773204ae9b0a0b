import { useEffect, useEffectEvent, useState, useSyncExternalStore, type RefObject } from 'react'

import { useBusy } from '@/components/useBusy'
import { useScreenFocus } from '@/components/useScreenFocus'
import type { AppWebViewHandle } from '@/components/webview/appWebViewProps'
import { $t } from '@/i18n/language'
import { lineKey } from '@/pages/goods/lines'
import { taobao } from '@/pages/goods/market'
import { notifyOrdersChanged } from '@/pages/purchase/payments'
import { errorText } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { removeGoneLines, importedLines, importIntoCart, type CartImport } from './intoCart'
import { createPageImport } from './pageImport'
import { cartRules } from './rules/taobaoCart'

const rules = cartRules(lineKey)

const openCart = () => navigationService.navigate(taobao.cartRoute)

function showResult({ rejected, stoppedBy }: CartImport) {
  if (stoppedBy)
    showSubmitResult(stoppedBy, { errorKey: 'taobao.importErrorOccurred', openRecords: openCart })
  // An error that does not depend on single lines is shown once, not for each line.
  if (stoppedBy?.outcome === 'refused') return
  const reasons = rejected.map(({ line: { title, specsInfo = '' }, reply }) => {
    const name = `${title} ${specsInfo}`.trim()
    return `${name}: ${errorText(reply, 'taobao.cartImportFailed')}`
  })
  if (reasons.length) showAlert($t('taobao.importFailed'), reasons.join('\n\n'))
  else if (!stoppedBy) showToast($t('taobao.importSuccess'))
}

/** Connects the import of the Taobao cart to its screen. `url` is the URL of the Taobao cart. */
export function useCartImport(page: RefObject<AppWebViewHandle | null>, url: string) {
  const [model] = useState(() =>
    createPageImport(rules, {
      run: (script) => page.current?.injectJavaScript(script),
      loadDetail() {},
      showTokenError() {},
      isAtEntries: () => true,
    }),
  )
  const state = useSyncExternalStore(model.subscribe, model.get)
  useEffect(() => model.end, [model])
  const [isImporting, run] = useBusy()

  const showImported = () => model.setImported(importedLines())
  const refreshImported = () => {
    showImported()
    removeGoneLines().then(showImported, (error) => console.warn('Failed to load the cart:', String(error)))
  }
  const refreshOnReturn = useEffectEvent(refreshImported)
  const isFocused = useScreenFocus()
  // Members may have ordered or deleted imported lines on other screens.
  useEffect(() => {
    if (isFocused) refreshOnReturn()
  }, [isFocused])

  return {
    rules,
    model,
    state,
    isImporting,
    /** Reloads the Taobao cart, even if the member has left it for another part of the site. */
    reload() {
      model.showSite()
      refreshImported()
      page.current?.injectJavaScript(`location.replace(${JSON.stringify(url)});\ntrue;`)
    },
    importLines: () =>
      run(async () => {
        const result = await importIntoCart(model.records())
        // The member may have left for the app's cart during the import.
        notifyOrdersChanged()
        showImported()
        showResult(result)
      }),
  }
}
