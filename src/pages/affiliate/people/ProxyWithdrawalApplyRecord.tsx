/*
 * Shows withdrawals as a paged list. The list state from useList gets its pages through
 * pageFetcher, which wraps the mall API call, and PagedList draws that state with one card for
 * each record or a "no data" notice when there are none.
 */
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
import type { WithdrawalApplyRecord } from '@/services/mallApi/types'

import { WithdrawalApplyItem } from './WithdrawalApplyItem'

/** An agent's withdrawals and their status. */
export default function ProxyWithdrawalApplyRecord() {
  const { bottom } = useSafeAreaInsets()
  // No filter is passed here, so the request has only what pageFetcher adds for paging.
  const list = useList<WithdrawalApplyRecord>({
    pageSize: 10,
    fetchData: pageFetcher(mallApi.queryWithdrawalList),
  })
  // The bottom inset is added to the list's padding, so that the last card can scroll clear of the
  // system bar.
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('proxy.applyRecords')} />
      <PagedList
        list={list}
        renderRow={(record) => <WithdrawalApplyItem item={record} />}
        empty={<Empty tipText={$t('text.noData')} />}
        contentContainerStyle={{ paddingBottom: bottom + space.xl }}
      />
    </View>
  )
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.page } })
