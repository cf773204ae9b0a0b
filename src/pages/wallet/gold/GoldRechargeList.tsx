/*
 * Shows the member's recharge records as a paged list under status tabs. The chosen tab is kept in
 * `status`, and a change of it runs the effect that asks `getList` for records with the new
 * filter. A row hands a record that needs correcting to the edit modal through its ref, and a
 * successful edit loads the list again with the tab that is selected at that time.
 */
import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { Empty } from '@/components/Empty'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space } from '@/components/style'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { RechargeRecord } from '@/services/mallApi/types'

import { recordStates } from './rechargeRecord'
import { RechargeItem } from './RechargeItem'
import { RechargeRecordEditModal, type RecordEditHandle } from './RechargeRecordEditModal'
import { StatusTabs } from './StatusTabs'

/**
 * Built once at module level, so `useList` receives the same function on each render of the
 * screen.
 */
const fetchRecords = pageFetcher(mallApi.queryAllRechargeRecordListByPage)

/** The member's bank transfers for gold, with their review status. */
export default function GoldRechargeList() {
  const { bottom } = useSafeAreaInsets()
  const [status, setStatus] = useState('')
  const list = useList<RechargeRecord>({ pageSize: 10, fetchData: fetchRecords })
  const edit = useRef<RecordEditHandle>(null)
  const { getList } = list
  // Runs on mount and again when the tab changes. `getList` is a dependency too, so it has to keep
  // its identity between renders, or the list would reload after each of them. The arrow passes
  // the result of `getList` on to React, which accepts only undefined or a cleanup function there.
  useEffect(() => getList({ status }, true), [getList, status])

  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('goldRecharge.rechargeRecords')} />
      <StatusTabs options={recordStates} settledStatus={status} onStatusChange={setStatus} />
      <PagedList
        list={list}
        keyOf={({ id }, index) => `${id}-${index}`}
        onEndReachedThreshold={0.2}
        contentContainerStyle={[styles.list, { paddingBottom: bottom + space.xl }]}
        empty={<Empty tipText={!list.failed && $t('text.noData')} />}
        renderRow={(record) => (
          <RechargeItem item={record} onEditRecord={(rejected) => edit.current?.open(rejected)} />
        )}
      />
      <RechargeRecordEditModal ref={edit} onSuccess={() => getList({ status }, true)} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  list: { paddingTop: space.xs },
})
