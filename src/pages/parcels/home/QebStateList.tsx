/*
 * Draws a parcel list with two tabs and no selection or search. Opening a tab stores it, loads its
 * first page and requests the counts; this also happens once on mounting, for the first tab. When
 * other lists report a change, rows and counts are reloaded in place. A tap on a parcel leads to
 * the parcel page with the tab's states in the query, while editing happens in a form on top of
 * this list.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { colors, radius, shadow, space } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { useRaceGuard } from '@/components/useRaceGuard'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { $t } from '@/i18n/language'
import { retryOnce } from '@/services/retryOnce'
import { mainApi } from '@/services/mainApi'
import type { Id } from '@/services/mainApi/types'
import { useAppSelector } from '@/store/hooks'
import { urlToPage } from '@/utils/linkAction'

import { DeclarationEditItemFormComp } from '../goodsLines/DeclarationEditItemFormComp'
import { countsOf } from '../model'
import { HomeRows } from './HomeRows'
import { noCounts, stateTabOptions, stateTabs, type StateTab } from './homeTabs'
import { QebStateListItem } from './QebStateListItem'
import { QebWrap } from './QebWrap'
import { useHomePages } from './useHomePages'

const parcelPage = '/pages/tabBar/parcel/index'

/** Parcel list on the shop's home screen, with two tabs: in transit, and ready for consolidation. */
export default function QebStateList() {
  // As the key of `Parcels`, it makes another member start with the first tab and no counts.
  const memberId = useAppSelector((state) => state.user.id)
  return (
    <QebWrap nologinText={$t('text.loginToQueryCollectionInfo')}>
      <Parcels key={memberId} />
    </QebWrap>
  )
}

function Parcels() {
  const list = useHomePages()
  // The value is itself a comma-separated list of states. Requests need it split, while the link
  // to the parcel page takes it as it is.
  const [tab, setTab] = useState<StateTab>(stateTabs[0])
  const [counts, setCounts] = useState(noCounts)
  const [editedId, setEditedId] = useState<Id>()
  const startCounts = useRaceGuard()

  // A failure leaves the previous counts in place and is only logged, so the rows stay usable.
  const loadCounts = async () => {
    // Must be taken before the request. It tells afterwards whether a newer call has started, so
    // that a slow old response cannot overwrite newer counts.
    const isLatest = startCounts()
    try {
      const { success, data } = await retryOnce((options) =>
        mainApi.getPackageListStats({}, { ...options, quiet: true }),
      )
      // Only an explicit false counts as a failure. A reply without `success` is accepted.
      if (success !== false && isLatest()) setCounts(countsOf(data ?? undefined))
    } catch (error) {
      console.warn('The parcel counts failed to load:', String(error))
    }
  }
  // Works with `next`, because `tab` still holds the old value until the next render.
  const open = (next: StateTab) => {
    setTab(next)
    list.show(next.split(','))
    void loadCounts()
  }
  // As an effect event it can read the current tab without being a dependency, so the effect runs
  // on mounting and not at each change of tab.
  const openFirst = useEffectEvent(() => open(tab))
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the state changes with the responses
  useEffect(() => openFirst(), [])
  const refresh = () => {
    void list.reloadRows()
    void loadCounts()
  }
  useOnListsChanged(refresh)

  // Goes back to the first page of the current tab, unlike `refresh`, which reloads the rows
  // already shown.
  const closeEditor = () => {
    setEditedId(undefined)
    list.show(tab.split(','))
  }
  const openParcels = () => urlToPage({ type: 'appPage', value: `${parcelPage}?currentStatus=${tab}` })

  // While rows are loading, the wrapper ignores touches, and the handler also checks `loading` for
  // changes that reach it in another way.
  return (
    <View style={styles.widget}>
      <View collapsable={false} style={[styles.tabs, list.loading && styles.waiting]}>
        <BarTab
          type="line"
          activeColor={colors.accent}
          defaultColor={colors.textSoft}
          options={stateTabOptions(counts)}
          current={tab}
          onCurrentChange={(next) => {
            if (!list.loading) open(next)
          }}
        />
      </View>
      <HomeRows
        list={list}
        onRetry={refresh}
        renderRow={(parcel) => (
          <QebStateListItem
            itemData={parcel}
            onClick={openParcels}
            onEditItem={({ id }) => setEditedId(id)}
          />
        )}
      />
      <DeclarationEditItemFormComp visible={Boolean(editedId)} id={editedId} onClose={closeEditor} />
    </View>
  )
}

const styles = StyleSheet.create({
  widget: { gap: space.m, padding: space.m },
  tabs: {
    paddingTop: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  waiting: { pointerEvents: 'none' },
})
