/*
 * Shows the tracking of one or more parcels, with a tab for each when there are several. The
 * parcels aren't passed through the route: they are read from local storage, so whoever opens this
 * screen has to write them there first. The selected parcel gives the waybill number at the top
 * and the order line whose tracking is requested from the mall API. A response can hold several
 * tracks, and each is drawn as a card with its steps and goods.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { parseList } from '@/base/json'
import { localStorage } from '@/base/storage'
import { CopyButton } from '@/components/CopyButton'
import { Steps } from '@/components/form/Steps'
import { LoadStatus } from '@/components/LoadStatus'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { Id } from '@/services/mainApi/types'
import type { TbGlobalLogisticsDetail } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import type { LogisticsEntry } from './purchaseActions'

/**
 * Given to `useState` as a function, so storage is read and parsed on mount and not on later
 * renders. Parcels stored while the screen is open don't show up.
 */
const readParcels = () => parseList<LogisticsEntry>(localStorage.getItem('logisticsData'))

/** Tracks the parcels of a purchase order on their way to the warehouse. */
export default function OrderLogistics() {
  // The bottom inset is added to the list's padding, so that the last card can scroll clear of the
  // system's bar.
  const { bottom } = useSafeAreaInsets()
  const [parcels] = useState(readParcels)
  const [selectedIndex, setSelectedIndex] = useState(0)
  // With an empty list there is no parcel at index 0, and the fallback leaves both values
  // undefined: the waybill card is left out and the "no tracking" text appears.
  const { mailNo, purchaseOrderLineId } = parcels[selectedIndex] ?? {}
  // Order lines whose tracking has been opened. Their tracking stays mounted, so that switching between parcels doesn't
  // reload it.
  const [openedLineIds, setOpenedLineIds] = useState([purchaseOrderLineId])
  // `next` is an index into `parcels`, as the tabs use indexes for their values, so the lookup
  // below finds a parcel.
  const choose = (next: number) => {
    setSelectedIndex(next)
    setOpenedLineIds([...new Set([...openedLineIds, parcels[next].purchaseOrderLineId])])
  }
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('logistics.title')} />
      {parcels.length > 1 ? (
        <BarTab
          type="outline"
          activeColor={colors.accent}
          defaultTextColor={colors.textSoft}
          // Identifies the tabs by index, since waybill numbers may repeat or be missing.
          options={parcels.map((parcel, index) => ({ label: parcel.mailNo || `${index + 1}`, value: index }))}
          current={selectedIndex}
          onCurrentChange={choose}
          containerStyle={styles.tabs}
        />
      ) : null}
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xl }]}>
        {mailNo ? (
          <Card>
            <LabelRow label={$t('refund.trackingNumber')} after={<CopyButton text={mailNo} />}>
              {mailNo}
            </LabelRow>
          </Card>
        ) : null}
        {openedLineIds.map((id) =>
          id ? (
            <View key={String(id)} style={id === purchaseOrderLineId ? styles.tracks : styles.hidden}>
              <Tracks lineId={id} />
            </View>
          ) : null,
        )}
        {purchaseOrderLineId ? null : <LoadStatus text={$t('messages.noTracking')} />}
      </ScrollView>
    </View>
  )
}

/** Tracking of all parcels of one order line. */
function Tracks({ lineId }: { lineId: Id }) {
  // Each opened line has its own instance, and thus its own request, error and retry.
  const { data, loading, failed, error, reload } = useLoad(
    () => mallApi.getLogisticsDetail({ purchaseOrderLineId: lineId }),
    [lineId],
  )
  // Tracks that are present win over the loading and error states. With none, one status view
  // covers loading, failure and an empty answer; retry is offered just for a failure.
  const tracks = data?.pnmLogisticsDetails ?? []
  if (tracks.length) return tracks.map((track, index) => <Track key={index} track={track} />)
  return (
    <LoadStatus
      loading={loading}
      error={error}
      text={$t(failed ? 'logistics.fetchLogisticsRetry' : 'messages.noTracking')}
      onRetry={failed ? () => void reload() : undefined}
    />
  )
}

/**
 * Draws one track. Goods and traces default to empty lists when the response leaves them out, and
 * their headings then disappear too.
 */
function Track({ track }: { track: TbGlobalLogisticsDetail }) {
  const { logisticsPartner, logisticsDesc, logisticsGoods = [], logisticsTraces = [] } = track
  // The description falls back from `standerdDesc` to `statusDesc`, and a missing place or time is
  // dropped together with its separator. `map` builds a new array on each render, which matters
  // because `reverse()` below works in place: it must not turn round the loaded data.
  const steps = logisticsTraces.map(({ standerdDesc, statusDesc, facilityName, time }) => ({
    title: standerdDesc || statusDesc,
    desc: [getTransfersTextByKey(facilityName), time].filter(Boolean).join('  '),
  }))
  // The steps are drawn in reverse order of the response, with the last one active. Traces [c, b,
  // a] become a, b, c with index 2 active, which is c, the first trace received.
  return (
    <Card style={styles.track}>
      <View style={styles.head}>
        <Txt style={styles.company}>{getTransfersTextByKey(logisticsPartner?.company)}</Txt>
        <Txt style={styles.state}>{getTransfersTextByKey(logisticsDesc)}</Txt>
      </View>
      {steps.length ? (
        <>
          <Txt style={styles.heading}>{$t('logistics.trackingInfo.title')}</Txt>
          <Steps options={steps.reverse()} active={steps.length - 1} />
        </>
      ) : null}
      {logisticsGoods.length ? (
        <>
          <Txt style={styles.heading}>{$t('logistics.goodsInfo.title')}</Txt>
          {logisticsGoods.map(({ title, property }, index) => (
            <View key={index}>
              <Txt style={type.body}>{getTransfersTextByKey(title)}</Txt>
              <Txt style={styles.faint}>{getTransfersTextByKey(property)}</Txt>
            </View>
          ))}
        </>
      ) : null}
    </Card>
  )
}

/**
 * `hidden` uses `display: 'none'`, which takes the tracking of other parcels out of the layout
 * without unmounting it. `minWidth: 0` lets a long company name shrink beside the state.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  tabs: { paddingHorizontal: space.m, backgroundColor: colors.surface },
  content: { gap: space.m, padding: space.m },
  tracks: { gap: space.m },
  hidden: { display: 'none' },
  track: { gap: space.s, paddingVertical: space.m },
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
  company: { ...type.strong, flex: 1, minWidth: 0 },
  state: { ...type.body, color: colors.accent },
  heading: { ...type.caption, color: colors.textFaint },
  faint: { ...type.caption, color: colors.textFaint },
})
