import { useState } from 'react'
import { Platform, ScrollView, StyleSheet, View } from 'react-native'

import { isRecord } from '@/base/json'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { MarketplaceWebView } from '@/components/webview/MarketplaceWebView'
import { textOf } from '@/components/webview/webViewMessage'
import { ProgressLine } from '@/components/webview/ProgressLine'
import { useWebViewBack } from '@/components/webview/useWebViewBack'
import { marketplaces } from '@/config/site'
import { showToast } from '@/utils/messages'

import { jdDetails, jdListPath } from './scripts/jdOrders'

const { site, domains } = marketplaces.jd
const listUrl = site + jdListPath
const script = jdDetails(site, {
  listUrl,
  openDelayMs: 1000,
  returnDelayMs: 1000,
  orderId: 'YOUR_ORDER_ID_HERE',
})

const facts = [
  { label: '订单ID:', field: 'orderId' },
  { label: '订单状态:', field: 'orderStatusName' },
  { label: '订单金额:', field: 'orderPrice' },
  { label: '创建时间:', field: 'orderTime' },
]

/** For developers: shows the order details that the import captures from JD's site. */
export default function CrawlJdOrderDetailWebviewScreen({ navigation }: ScreenProps) {
  const { page, onHistoryChange, goBack } = useWebViewBack(navigation)
  const [progress, setProgress] = useState<number | undefined>(0)
  const [detail, setDetail] = useState<unknown>()
  return (
    <View style={styles.screen}>
      <ScreenHeader border title="京东订单详情监听" onLeftClick={goBack} />
      <View style={styles.half}>
        <MarketplaceWebView
          ref={page}
          url={listUrl}
          domains={domains}
          script={script}
          onProgress={setProgress}
          onHistoryChange={onHistoryChange}
          onMessage={({ jdDetailData }) => {
            if (jdDetailData === undefined || jdDetailData === null) return
            setDetail(jdDetailData)
            showToast('成功监听到订单详情数据！')
          }}
        />
        {Platform.OS === 'web' ? null : <ProgressLine share={progress} />}
      </View>
      <View style={styles.half}>{detail ? <Detail detail={detail} /> : <Waiting />}</View>
    </View>
  )
}

const Waiting = () => (
  <View style={styles.waiting}>
    <Txt style={type.subtitle}>等待监听订单详情数据...</Txt>
    <Txt style={styles.hint}>请确保已登录京东账号并访问订单列表页面</Txt>
  </View>
)

function Detail({ detail }: { detail: unknown }) {
  const order = isRecord(detail) && isRecord(detail.orderCommonVo) ? detail.orderCommonVo : {}
  return (
    <ScrollView contentContainerStyle={styles.detail}>
      <Txt style={type.subtitle}>监听到的订单详情数据：</Txt>
      {facts.map(({ label, field }) => (
        <LabelRow key={field} label={label}>
          {(order[field] !== 0 && textOf(order[field])) || '未知'}
        </LabelRow>
      ))}
      <View style={styles.raw}>
        <Txt style={type.strong}>原始数据:</Txt>
        <Txt selectable style={styles.code}>
          {JSON.stringify(detail, null, 2)}
        </Txt>
      </View>
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  half: { flex: 1, borderBottomWidth: 1, borderColor: colors.line },
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.s, padding: space.l },
  hint: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
  detail: { padding: space.l },
  raw: {
    gap: space.s,
    marginTop: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  code: { ...type.caption, fontFamily: Platform.select({ ios: 'Menlo', default: 'monospace' }) },
})
