/*
 * Adds waybill numbers to the shared order import. Selecting an order queues a request for its
 * tracking page, and a hidden web view works through the queue one order at a time. Each batch of
 * responses goes to the import as a message, and a timeout removes the request, which lets the
 * next one start or ends the wait.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'

import { isOnDomain } from '@/base/links'
import type { ScreenProps } from '@/components/screenMap'
import { textOf, type WebViewMessage } from '@/components/webview/webViewMessage'
import { marketplaces } from '@/config/site'
import { $t } from '@/i18n/language'

import { HiddenPage } from './HiddenPage'
import { OrderImportScreen, type OrderSource } from './OrderImportScreen'
import { parseAnswers } from './rules/shapes'
import { taobaoOrderRules } from './rules/taobaoOrders'
import { captureOrders, captureParcels } from './scripts/captureResponses'

const { orderPage, domains } = marketplaces.taobao
const source: OrderSource = {
  rules: taobaoOrderRules(() => $t('taobao.orderImport.unknownProduct')),
  platform: 1,
  titleKey: 'taobao.orderImport.title',
  ordersKey: 'taobao.orders',
  listUrl: orderPage,
  domains,
  script: captureOrders,
  hasManualLink: true,
}
const trackingTimeoutMs = 15_000
/** Time in ms to wait for the first response after the tracking site has loaded. */
const responseTimeoutMs = 4000
/** Time in ms to wait for the order's other parcels after the first response. */
const furtherResponsesMs = 1000

interface TrackingRequest {
  tradeId: string
  url: string
}

/** Imports Taobao orders as parcel forecasts. */
export default function TaobaoOrderInputPage({ navigation }: ScreenProps) {
  // The queue of orders whose tracking is unfinished. A deselected order stays in it but is passed
  // over, and gets its turn if it is selected again.
  const [requests, setRequests] = useState<TrackingRequest[]>([])
  return (
    <OrderImportScreen
      navigation={navigation}
      {...source}
      loadDetail={(tradeId, _, order) => {
        const url = textOf(order?.trackingUrl)
        // Without a link on the marketplace's domains no request is made, so the import doesn't
        // wait for this order.
        if (!isOnDomain(url, domains)) return
        setRequests((all) => (all.some((one) => one.tradeId === tradeId) ? all : [...all, { tradeId, url }]))
      }}
      loadingKeys={requests.map(({ tradeId }) => tradeId)}
      renderHidden={(onMessage, loadingKey) => {
        const request = requests.find(({ tradeId }) => tradeId === loadingKey)
        // The key gives each order a fresh tracker. Otherwise the responses and timers of one
        // order would carry over to the next.
        return request ? (
          <ParcelTracker
            key={request.tradeId}
            {...request}
            onMessage={onMessage}
            onEnd={() => setRequests((all) => all.filter((one) => one !== request))}
          />
        ) : null
      }}
    />
  )
}

interface ParcelTrackerProps extends TrackingRequest {
  onMessage: (message: WebViewMessage) => void
  onEnd: () => void
}

function useTimeout(ms: number, onEnd: () => void) {
  // Calls the latest `onEnd` without making it a dependency. The parent passes a new function on
  // each render, which would otherwise restart the timer each time.
  const callback = useEffectEvent(onEnd)
  useEffect(() => {
    const timer = setTimeout(() => callback(), ms)
    return () => clearTimeout(timer)
  }, [ms])
}

/** Opens Taobao's tracking site for an order, and reads the waybill numbers. */
function ParcelTracker({ tradeId, url, onMessage, onEnd }: ParcelTrackerProps) {
  const responses = useRef<unknown[]>([])
  const [hasResponse, setHasResponse] = useState(false)
  const [isLoaded, setLoaded] = useState(false)
  // Limits the whole wait, since the timer below starts again whenever its duration changes.
  useTimeout(trackingTimeoutMs, onEnd)
  // If the page has loaded after 2 s and nothing arrives, this ends the wait at 6 s. The first
  // response at 3 s would end it at 4 s instead, and further responses don't extend that, as the
  // duration stays the same.
  useTimeout(hasResponse ? furtherResponsesMs : isLoaded ? responseTimeoutMs : trackingTimeoutMs, onEnd)
  return (
    <HiddenPage
      url={url}
      domains={domains}
      script={captureParcels}
      onProgress={(share) => setLoaded(share === undefined)}
      onMessage={(message) => {
        // Responses are collected, and the message carries all of them so far, so a second parcel
        // is reported together with the first.
        responses.current.push(...parseAnswers(message.answers))
        onMessage({ type: 'getLogisticsByTradeIdData', tradeId, data: responses.current })
        setHasResponse(true)
      }}
    />
  )
}
