/*
 * Lists the changes of the gold balance in pages, filtered by tabs. The selected tab is kept as
 * its string of type codes, and a change of it makes an effect load the list again. The names of
 * the types are loaded apart from the rows, so either can arrive first, and each row gets the
 * current names along with its record.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { Empty } from '@/components/Empty'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space } from '@/components/style'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { GoldFlow } from '@/services/mallApi/types'
import { showAlert } from '@/utils/messages'

import { allGoldChanges } from './conversion'
import { DetailItem } from './DetailItem'
import { StatusTabs } from './StatusTabs'

/** The tabs above the list. `value` contains the codes of the change types that a tab shows. */
const groups = [
  { value: allGoldChanges, label: 'goldRecharge.statusAll' },
  { value: '13,23', label: 'goldRecharge.recharge' },
  { value: '14,16,19,21,24', label: 'goldRecharge.expense' },
  { value: '15,17,20,22', label: 'goldRecharge.refund' },
]

/**
 * Created once outside the component, so that `useList` gets the same function in each render.
 */
const fetchFlows = pageFetcher(mallApi.dailyHistory)

/** Changes of the gold balance. */
export default function GoldDetailList() {
  const { bottom } = useSafeAreaInsets()
  // The string identifies the tab and is its filter at once, so no two groups may share a `value`.
  const [group, setGroup] = useState(groups[0].value)
  const kinds = useLoad(() => mallApi.fundInfoFlowChangeTypeList({ param: {} }))
  // Keys are strings because `DetailItem` looks the names up by string. The map is empty until the
  // names have loaded, and the rows show the codes meanwhile.
  const names = Object.fromEntries(
    (kinds.data?.renderParams?.changeTypeList ?? []).map(({ value, label }) => [String(value), label]),
  )
  const list = useList<GoldFlow>({ pageSize: 10, fetchData: fetchFlows })
  const { getList } = list
  // Runs at the start and after each change of tab; '13,23' is sent as ['13', '23']. The effect
  // depends on the string rather than the split array, which would be new in each render and start
  // the request again.
  useEffect(() => getList({ changeTypes: group.split(',') }, true), [getList, group])

  // If the names of the change types failed to load, retry with the next rows: members can't read the codes.
  const retryNames = useEffectEvent(() => void (kinds.failed && kinds.reload()))
  // Depends on the rows alone. `retryNames` reads the latest `kinds` without being a dependency,
  // so a retry that fails doesn't start the next one by itself.
  useEffect(() => retryNames(), [list.items])

  // Shows the link as text in an alert and doesn't open it.
  const showLink = ({ freightDeductLink: link }: GoldFlow) => {
    if (link) showAlert($t('common.tip'), `${$t('goldRecharge.voucherLink')}: ${link}`)
  }
  // The key includes the index, so it stays unique if an id occurs twice. `extraData` redraws the
  // rows when the names arrive, which leaves the rows' own data unchanged.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('goldRecharge.transactionRecords')} />
      <StatusTabs options={groups} settledStatus={group} onStatusChange={setGroup} />
      <PagedList
        list={list}
        keyOf={({ id }, index) => `${id}-${index}`}
        extraData={kinds.data}
        onEndReachedThreshold={0.2}
        contentContainerStyle={[styles.list, { paddingBottom: bottom + space.xl }]}
        empty={<Empty tipText={!list.failed && $t('text.noData')} />}
        renderRow={(flow) => (
          <DetailItem item={flow} changeTypeNameMap={names} onViewFreightDeductLink={showLink} />
        )}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  list: { paddingTop: space.xs },
})
