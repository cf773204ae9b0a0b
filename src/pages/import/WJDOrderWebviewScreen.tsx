import { useRef } from 'react'

import type { ScreenProps } from '@/components/screenMap'
import { marketplaces } from '@/config/site'
import { showToast } from '@/utils/messages'

import { JdDetailCaptureWebview, type JdDetailCapture } from './JdDetailCaptureWebview'
import { OrderImportScreen, type OrderSource } from './OrderImportScreen'
import { jdRules } from './rules/jd'
import { jdListPath, jdListQuery, jdOrders } from './scripts/jdOrders'

const { site, domains, signIn } = marketplaces.jd
const source: OrderSource = {
  rules: jdRules,
  platform: 2,
  titleKey: 'wjd.orderImport.title',
  ordersKey: 'wjd.orders',
  listUrl: site + jdListPath,
  query: `?${jdListQuery}`,
  domains,
  script: jdOrders(site, signIn),
}

/** Imports JD orders as parcel forecasts. */
export default function WJDOrderWebviewScreen({ navigation }: ScreenProps) {
  const capture = useRef<JdDetailCapture>(null)
  return (
    <OrderImportScreen
      navigation={navigation}
      {...source}
      loadDetail={(key) => capture.current?.open(key)}
      renderHidden={(onMessage) => (
        <JdDetailCaptureWebview
          ref={capture}
          onDetail={(jdDetailData) => onMessage({ jdDetailData })}
          onLoginRequired={() => showToast('请先登录京东')}
        />
      )}
    />
  )
}
