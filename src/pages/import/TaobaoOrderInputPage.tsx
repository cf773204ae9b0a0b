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
import { heardOrders, heardParcels } from './scripts/heardAnswers'

const { orderPage, domains } = marketplaces.taobao
const source: OrderSource = {
  rules: taobaoOrderRules(() => $t('taobao.orderImport.unknownProduct')),
  platform: 1,
  titleKey: 'taobao.orderImport.title',
  ordersKey: 'taobao.orders',
  page: orderPage,
  domains,
  script: heardOrders,
  mayStayUnread: true,
}
const longestVisit = 15_000
/** Time in ms to wait for the first response after the tracking site has loaded. */
const longestSilence = 4000
/** Time in ms to wait for the order's other parcels after the first response. */
const restOfAnswers = 1000

interface Question {
  tradeId: string
  page: string
}

/** Imports Taobao orders as parcel forecasts. */
export default function TaobaoOrderInputPage({ navigation }: ScreenProps) {
  const [questions, setQuestions] = useState<Question[]>([])
  return (
    <OrderImportScreen
      navigation={navigation}
      {...source}
      askForDetail={(tradeId, _, order) => {
        const page = textOf(order?.parcelPage)
        if (!isOnDomain(page, domains)) return
        setQuestions((all) =>
          all.some((one) => one.tradeId === tradeId) ? all : [...all, { tradeId, page }],
        )
      }}
      askedAbout={questions.map(({ tradeId }) => tradeId)}
      besideList={(hear, awaited) => {
        const question = questions.find(({ tradeId }) => tradeId === awaited)
        return question ? (
          <ParcelPage
            key={question.tradeId}
            {...question}
            hear={hear}
            onEnd={() => setQuestions((all) => all.filter((one) => one !== question))}
          />
        ) : null
      }}
    />
  )
}

interface ParcelPageProps extends Question {
  hear: (message: WebViewMessage) => void
  onEnd: () => void
}

function useEndAfter(wait: number, onEnd: () => void) {
  const end = useEffectEvent(onEnd)
  useEffect(() => {
    const timer = setTimeout(() => end(), wait)
    return () => clearTimeout(timer)
  }, [wait])
}

/** Opens Taobao's tracking site for an order, and reads the waybill numbers. */
function ParcelPage({ tradeId, page, hear, onEnd }: ParcelPageProps) {
  const answers = useRef<unknown[]>([])
  const [hasAnswered, setAnswered] = useState(false)
  const [isLoaded, setLoaded] = useState(false)
  useEndAfter(longestVisit, onEnd)
  useEndAfter(hasAnswered ? restOfAnswers : isLoaded ? longestSilence : longestVisit, onEnd)
  return (
    <HiddenPage
      url={page}
      domains={domains}
      script={heardParcels}
      onProgress={(share) => setLoaded(share === undefined)}
      onMessage={(message) => {
        answers.current.push(...parseAnswers(message.answers))
        hear({ type: 'getLogisticsByTradeIdData', tradeId, data: answers.current })
        setAnswered(true)
      }}
    />
  )
}
