import { useEffect, useEffectEvent, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { LoadNote } from '@/components/LoadNote'
import { ScreenBar } from '@/components/ScreenBar'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space } from '@/components/style'
import { useLatest } from '@/components/useLatest'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { WaybillTrajectory } from '@/services/mainApi/types'
import { showToast } from '@/utils/messages'

import { routeText } from '../routeText'
import { WaybillCard } from './WaybillCard'

/** The last leg of a shipping order, for each number of its carrier. */
export default function TailWaybillNoListLog({ route }: ScreenProps<{ expressNoList: string }>) {
  const { bottom } = useSafeAreaInsets()
  const numbers = routeText(route.params?.expressNoList)
  const [waybills, setWaybills] = useState<WaybillTrajectory[]>()
  const [loading, setLoading] = useState(Boolean(numbers))
  const start = useLatest()

  async function load() {
    const isLatest = start()
    try {
      const reply = await mainApi.queryTrajectoryByTailWaybillNoList({
        tailWaybillNoList: numbers.split(','),
      })
      if (!isLatest()) return
      if (reply.success) {
        if (!Array.isArray(reply.data)) throw new Error('no list')
        setWaybills(reply.data)
      }
    } catch (error) {
      console.warn('The tracking did not load:', String(error))
      if (!isLatest()) return
      showToast($t('text.networkError1'))
    }
    setLoading(false)
  }
  const open = useEffectEvent(() => void load())
  useEffect(() => {
    // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the reply
    if (numbers) open()
  }, [numbers])

  const retry = () => {
    setLoading(true)
    void load()
  }
  return (
    <View style={styles.screen}>
      <ScreenBar title={$t('text.tailLogisticsTracking')} />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xl }]}>
        {waybills?.map((waybill, index) => (
          <WaybillCard
            key={index}
            waybill={waybill}
            label={$t('text.logisticsNumber')}
            emptyText={$t('text.noData')}
          />
        ))}
        {loading && !waybills ? <LoadNote loading /> : null}
        {numbers && !loading && !waybills ? (
          <LoadNote text={$t('feedback.loadFailed')} onRetry={retry} />
        ) : null}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xxl },
})
