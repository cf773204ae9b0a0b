import { useImperativeHandle, useRef, type Ref } from 'react'

import type { AppWebViewHandle } from '@/components/webview/appWebViewProps'
import { marketplaces } from '@/config/site'

import { HiddenPage } from './HiddenPage'
import { jdDetails, jdListPath, jdListQuery, openJdOrder } from './scripts/jdOrders'

export interface JdDetailCapture {
  /** Loads the details of an order on JD's site. Replaces an earlier order that is still loading. */
  open: (orderId: string) => void
}

interface JdDetailCaptureProps {
  ref?: Ref<JdDetailCapture>
  onDetail: (detail: unknown) => void
  onLoginRequired: () => void
}

const { site, domains } = marketplaces.jd
const listUrl = `${site}${jdListPath}?${jdListQuery}`
const script = jdDetails(site, { listUrl, openDelayMs: 600, returnDelayMs: 800 })

/** A second web view of JD's site. It opens single orders, so that the main web view can stay on the order list. */
export function JdDetailCaptureWebview({ ref, onDetail, onLoginRequired }: JdDetailCaptureProps) {
  const page = useRef<AppWebViewHandle>(null)
  const orderToOpen = useRef('')
  useImperativeHandle(
    ref,
    () => ({
      open: (orderId) => {
        orderToOpen.current = orderId
        page.current?.injectJavaScript(`location.href = ${JSON.stringify(listUrl)};\ntrue;`)
      },
    }),
    [],
  )
  return (
    <HiddenPage
      ref={page}
      url={listUrl}
      domains={domains}
      script={script}
      onMessage={({ jdDetailData, isUnLogin }) => {
        if (jdDetailData) onDetail(jdDetailData)
        if (isUnLogin === true) onLoginRequired()
      }}
      nativeProps={{
        onLoadEnd: () => {
          if (orderToOpen.current) page.current?.injectJavaScript(openJdOrder(orderToOpen.current))
        },
      }}
    />
  )
}
