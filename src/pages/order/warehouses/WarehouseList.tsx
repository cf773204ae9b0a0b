import { useEffect, useEffectEvent, useState } from 'react'
import { FlatList, StyleSheet, View } from 'react-native'

import { PullRefresh } from '@/components/lists/PullRefresh'
import { LoadNote } from '@/components/LoadNote'
import { Card } from '@/components/rows/Card'
import { ScreenBar } from '@/components/ScreenBar'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLatest } from '@/components/useLatest'
import { normalizeWarehouse, type Warehouse } from '@/components/warehouse/warehouse'
import { WarehouseItem } from '@/components/warehouse/WarehouseItem'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'

async function askForWarehouses(): Promise<Warehouse[]> {
  const reply = await mainApi.queryCollectionWarehoustList({})
  if (!reply?.success || !reply.data) throw new Error(reply?.message)
  return Array.isArray(reply.data) ? reply.data.map(normalizeWarehouse) : []
}

/** The addresses to which members have their goods sent. */
export default function WarehouseList() {
  const [warehouses, setWarehouses] = useState<Warehouse[]>([])
  const [wait, setWait] = useState<'loading' | 'refreshing' | ''>('loading')
  const [failure, setFailure] = useState('')
  const start = useLatest()

  async function load() {
    const isLatest = start()
    let found: Warehouse[] = []
    let message = ''
    try {
      found = await askForWarehouses()
    } catch (error) {
      console.warn('The warehouses did not load:', String(error))
      message = (error as Error).message || $t('warehouse.errors.fetchListFailed')
    }
    if (!isLatest()) return
    setWarehouses(found)
    setFailure(message)
    setWait('')
  }
  const open = useEffectEvent(() => void load())
  // eslint-disable-next-line react-hooks/set-state-in-effect -- what is set here comes with the reply
  useEffect(() => open(), [])

  const loadAgain = (how: 'loading' | 'refreshing') => {
    setWait(how)
    setFailure('')
    void load()
  }
  return (
    <View style={styles.screen}>
      <ScreenBar border title={$t('parcelDetail.warehouse')} />
      <FlatList
        data={warehouses}
        keyExtractor={({ id, warehouseCode }, index) => String(id ?? `${warehouseCode}-${index}`)}
        refreshControl={
          <PullRefresh refreshing={wait === 'refreshing'} onRefresh={() => loadAgain('refreshing')} />
        }
        contentContainerStyle={styles.content}
        renderItem={({ item }) => (
          <Card style={styles.card}>
            <WarehouseItem addrInfo={item} />
          </Card>
        )}
        ListEmptyComponent={
          <View style={styles.middle}>
            {wait === 'loading' ? (
              <LoadNote loading />
            ) : failure ? (
              <LoadNote text={failure} onRetry={() => loadAgain('loading')} />
            ) : (
              <Txt style={styles.empty}>{$t('text.noData')}</Txt>
            )}
          </View>
        }
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { flexGrow: 1, gap: space.m, padding: space.m, paddingBottom: space.xl },
  card: { paddingVertical: space.l },
  middle: { flex: 1, justifyContent: 'center' },
  empty: { ...type.body, textAlign: 'center', color: colors.textFaint },
})
