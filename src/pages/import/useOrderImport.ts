import { useEffect, useState, useSyncExternalStore, type RefObject } from 'react'

import type { AppWebViewHandle } from '@/components/webview/appWebViewProps'
import { $t } from '@/i18n/language'
import { showAlert, showToast } from '@/utils/messages'
import { goToThirdPartyOrderPredictionLogSubmit, type OrderPlatform } from '@/utils/orderImport'

import { createPageImport } from './pageImport'
import type { MarketOrder, OrderRules, ThirdPartyImportOrder } from './rules/orders'

interface Options {
  rules: OrderRules
  platform: OrderPlatform
  page: RefObject<AppWebViewHandle | null>
  isAtEntries: () => boolean
  loadDetail?: (key: string, order?: MarketOrder) => void
}

const showMessage = (key: string) => showAlert($t('common.alert.prompt'), $t(key))

/** Connects an order import to its screen, and passes the selected orders to the submit screen. */
export function useOrderImport({ rules, platform, page, isAtEntries, loadDetail }: Options) {
  const [model] = useState(() =>
    createPageImport(rules, {
      run: (script) => page.current?.injectJavaScript(script),
      loadDetail: (key, order) => loadDetail?.(key, order),
      showTokenError: () => showToast($t('taobao.orderImport.tokenError')),
      isAtEntries,
    }),
  )
  const state = useSyncExternalStore(model.subscribe, model.get)
  const [isImporting, setIsImporting] = useState(false)
  useEffect(() => model.end, [model])

  const openSubmitScreen = (records: ThirdPartyImportOrder[]) => {
    model.deselect()
    setIsImporting(false)
    goToThirdPartyOrderPredictionLogSubmit(records, platform)
  }
  const submitWithWaybills = (records: ThirdPartyImportOrder[]) => {
    const withWaybill = records.filter(({ expressNo }) => expressNo)
    if (withWaybill.length) return openSubmitScreen(withWaybill)
    setIsImporting(false)
    showMessage('messages.noOrdersToSubmit')
  }

  const importOrders = () => {
    try {
      const records = model.records()
      if (!records.length) return showMessage('taobao.orderImport.pleaseSelectOrders')
      const withoutWaybill = records.filter(({ expressNo }) => !expressNo).map(({ orderNo }) => orderNo)
      if (!withoutWaybill.length) return openSubmitScreen(records)
      setIsImporting(true)
      showAlert(
        $t('common.alert.prompt'),
        `${$t('messages.submitOrdersWithoutExpressNumbers')}\n\n${$t('taobao.orderImport.orderNumber')} ${withoutWaybill.join(', ')}`,
        [
          { text: $t('actions.submitAll'), onPress: () => openSubmitScreen(records) },
          { text: $t('actions.filterSubmit'), onPress: () => submitWithWaybills(records) },
        ],
        { cancelable: false, onDismiss: () => setIsImporting(false) },
      )
    } catch (error) {
      console.warn('Failed to import orders:', String(error))
      setIsImporting(false)
      showMessage('taobao.importFailed')
    }
  }
  return { model, state, isImporting, importOrders }
}
