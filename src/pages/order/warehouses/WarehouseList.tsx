/*
 * Loads the collection warehouses once the screen opens and lists each as a card, with pull to
 * refresh. Every state that isn't a list of rows is drawn by the list itself, so the pull gesture
 * stays available while loading, after an error and when there are no warehouses.
 */
import { FlatList, StyleSheet, View } from 'react-native'

import { PullRefresh } from '@/components/lists/PullRefresh'
import { LoadStatus } from '@/components/LoadStatus'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { requireData, useLoad } from '@/components/useLoad'
import { normalizeWarehouse } from '@/components/warehouse/warehouse'
import { WarehouseItem } from '@/components/warehouse/WarehouseItem'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'

/** The warehouse addresses to which members have their goods delivered. */
export default function WarehouseList() {
  // The reply passes through requireData before it reaches the screen, and reload serves both the
  // pull gesture and the retry buttons.
  const { data, loading, failed, error, reload } = useLoad(() =>
    mainApi.queryCollectionWarehoustList({}).then(requireData),
  )
  // Becomes an empty array while there is no data. An error then shows in the middle of the
  // screen, whereas with rows present it shows above them and leaves them readable.
  const warehouses = Array.isArray(data) ? data.map(normalizeWarehouse) : []
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('parcelDetail.warehouse')} />
      <FlatList
        data={warehouses}
        keyExtractor={({ id, warehouseCode }, index) => String(id ?? `${warehouseCode}-${index}`)}
        refreshControl={<PullRefresh onRefresh={reload} />}
        contentContainerStyle={styles.content}
        renderItem={({ item }) => (
          <Card style={styles.card}>
            <WarehouseItem addrInfo={item} />
          </Card>
        )}
        ListHeaderComponent={
          failed && warehouses.length ? <LoadStatus error={error} onRetry={reload} /> : undefined
        }
        ListEmptyComponent={
          <View style={styles.middle}>
            {loading || failed ? (
              <LoadStatus loading={loading} error={error} onRetry={reload} />
            ) : (
              <Txt style={styles.empty}>{$t('text.noData')}</Txt>
            )}
          </View>
        }
      />
    </View>
  )
}

/**
 * The content grows to the full height so that the middle view, which fills it, can centre its
 * text.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { flexGrow: 1, gap: space.m, padding: space.m, paddingBottom: space.xl },
  card: { paddingVertical: space.l },
  middle: { flex: 1, justifyContent: 'center' },
  empty: { ...type.body, textAlign: 'center', color: colors.textFaint },
})
