/*
 * Shows a card with the tracking events of each waybill number passed in the route. The
 * comma-separated parameter is split for one request, and its reply feeds the cards. Until there
 * are waybills, LoadStatus takes their place and covers loading, failure with a retry, and an
 * empty result.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { LoadStatus } from '@/components/LoadStatus'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space } from '@/components/style'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'

import { routeText } from '../routeText'
import { WaybillCard } from './WaybillCard'

/** Tracking of a shipping order on its last leg, for each waybill of the carrier. */
export default function TailWaybillNoListLog({ route }: ScreenProps<'TailWaybillNoListLog'>) {
  const { bottom } = useSafeAreaInsets()
  // Stays a string because it is a dependency of the load: strings compare by value, while a
  // freshly split array would differ on each render. A missing parameter becomes '' and sends no
  // request.
  const numbers = routeText(route.params?.expressNoList)
  const { data, loading, failed, error, reload } = useLoad(() => {
    if (!numbers) return undefined
    return mainApi.queryTrajectoryByTailWaybillNoList({ tailWaybillNoList: numbers.split(',') })
  }, [numbers])
  // Anything but an array counts as no waybills, which leads to the status below.
  const waybills = Array.isArray(data) ? data : []
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('text.tailLogisticsTracking')} />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xl }]}>
        {waybills.map((waybill, index) => (
          <WaybillCard
            key={index}
            waybill={waybill}
            label={$t('text.logisticsNumber')}
            emptyText={$t('text.noData')}
          />
        ))}
        {waybills.length ? null : (
          <LoadStatus
            loading={loading}
            error={error}
            text={failed ? undefined : $t('text.noData')}
            onRetry={failed ? reload : undefined}
          />
        )}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xxl },
})
