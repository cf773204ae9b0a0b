/*
 * Builds the group of list samples. Three screens feed `PagedList` through `useList` from an array
 * in memory, with a delay in place of a server, and cover a long searchable list, a connection
 * that can be cut and two columns. The remaining samples show footers, empty states, notice strips
 * and search boxes without data. A `fetchData` here gets a page number and size and resolves to
 * the rows of that page plus the total, or throws.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { Empty } from '../../Empty'
import type { PageQuery } from '../../lists/listEngine'
import { ListFooter } from '../../lists/ListFooter'
import { PagedList } from '../../lists/PagedList'
import { useList } from '../../lists/useList'
import { Press } from '../../Press'
import { Search } from '../../Search'
import { colors, radius, space, type } from '../../style'
import { Tip } from '../../Tip'
import { Txt } from '../../Txt'
import { TxtInput } from '../../TxtInput'
import type { KitGroup } from '../KitPage'

/**
 * The type of a row in all three lists.
 */
interface Parcel {
  /**
   * Unique, and counted from 1. The two-column sample also derives the height of a card from it.
   */
  id: number
  waybill: string
}

/**
 * Waybills run from SF100001 to SF103000. The array is shared by the three lists, which take
 * slices of it and never change it.
 */
const parcels = Array.from({ length: 3000 }, (_, index) => ({
  id: index + 1,
  waybill: `SF${100001 + index}`,
}))
/**
 * Resolves after `time` milliseconds, long enough for loading states to be seen.
 */
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

/**
 * A tap adds or removes a second line, so the height of a row changes after it was first laid out.
 */
const ParcelRow = ({ parcel }: { parcel: Parcel }) => {
  // Held in the row and not in the list data, so a row that is unmounted comes back closed.
  const [open, setOpen] = useState(false)
  return (
    <Press still onPress={() => setOpen(!open)} style={styles.row}>
      <Txt style={type.strong}>{parcel.waybill}</Txt>
      {open ? <Txt style={type.caption}>{`Parcel ${parcel.id} of ${parcels.length}`}</Txt> : null}
    </Press>
  )
}

/**
 * Combines large pages, a search and an unrelated text field. Typing a note renders this component
 * again, and with it comes a new `renderRow`, so the sample shows whether typing stays smooth
 * beside many rows.
 */
function LongList() {
  const [note, setNote] = useState('')
  const list = useList<Parcel>({
    pageSize: 1000,
    // Without a search, `keyword` is '', which every waybill includes, so nothing is filtered out.
    fetchData: async ({ pageNum, pageSize, keyword = '' }: PageQuery) => {
      await wait(300)
      // Filters before it cuts the page, so that the pages and the total both refer to the
      // matches. Page 3 of 1000 takes indexes 2000 to 2999; a page past the end gives an empty
      // list.
      const found = parcels.filter(({ waybill }) => waybill.includes(keyword))
      return {
        data: { list: found.slice((pageNum - 1) * pageSize, pageNum * pageSize), total: found.length },
      }
    },
  })
  // Clearing the box calls this with '', which brings back the full list.
  const search = (keyword: string) => list.getList({ keyword }, true)
  return (
    <View style={styles.screen}>
      <Search width={343} placeholder="Waybill" onConfirm={search} onClear={() => search('')} />
      <TxtInput value={note} onChangeText={setNote} placeholder="Note" style={styles.note} />
      <PagedList list={list} renderRow={(parcel) => <ParcelRow parcel={parcel} />} />
    </View>
  )
}

/**
 * Lets the user cut the connection in the middle of a list, to see how it reports a failed page
 * and recovers.
 */
function UnsteadyList() {
  const [online, setOnline] = useState(true)
  const list = useList<Parcel>({
    fetchData: async ({ pageNum, pageSize }: PageQuery) => {
      await wait(300)
      // `online` is the value from the render that created this function. A request that is
      // already waiting keeps it, even if the button is pressed meanwhile.
      if (!online) throw new Error('no connection')
      // Reports 60 rows although the array has 3000, so the end of the list is soon within reach.
      return { data: { list: parcels.slice((pageNum - 1) * pageSize, pageNum * pageSize), total: 60 } }
    },
  })
  return (
    <View style={styles.screen}>
      <Press onPress={() => setOnline(!online)} style={styles.row}>
        <Txt>{online ? 'Cut the connection' : 'Restore the connection'}</Txt>
      </Press>
      <PagedList list={list} renderRow={(parcel) => <ParcelRow parcel={parcel} />} />
    </View>
  )
}

/**
 * Shows cards of unequal height side by side, below a header. `id % 3` picks the height: parcel 1
 * gets 120, parcel 2 gets 150 and parcel 3 gets 90.
 */
function TwoColumns() {
  const list = useList<Parcel>({
    fetchData: async ({ pageNum, pageSize }: PageQuery) => {
      await wait(300)
      // The total is written out and has to match the length of `parcels`; a larger one would
      // promise rows that don't exist.
      return { data: { list: parcels.slice((pageNum - 1) * pageSize, pageNum * pageSize), total: 3000 } }
    },
  })
  return (
    <View style={styles.screen}>
      <PagedList
        list={list}
        columns={2}
        contentContainerStyle={styles.shelf}
        header={<Txt style={type.subtitle}>You may also like</Txt>}
        renderRow={({ id, waybill }) => (
          <View style={[styles.row, styles.goods, { height: 90 + (id % 3) * 30 }]}>
            <Txt>{waybill}</Txt>
          </View>
        )}
      />
    </View>
  )
}

/**
 * The three screens are passed as components because they use hooks. The footers are set by hand
 * to loading, finished and failed, so these states can be seen without a list.
 */
const group: KitGroup = {
  title: 'Lists',
  samples: {
    'List of 3,000 rows': LongList,
    'List with an unstable connection': UnsteadyList,
    'Two columns': TwoColumns,
    'List footers': () => (
      <View>
        <ListFooter loading />
        <ListFooter finished />
        <ListFooter onRetry={() => {}} />
      </View>
    ),
    'Empty list': () => <Empty />,
    'Empty cart with an action': () => (
      <Empty tipText="" iconType="cart" padding="0px 0px 0px">
        <Txt style={type.subtitle}>Your cart is empty</Txt>
      </Empty>
    ),
    'Notice strips': () => (
      <View style={styles.column}>
        <Tip text="Get a message when a parcel arrives" width={343} button buttonText="Turn on" />
        <Tip text="Prices hold until Friday" width={343} close gray />
      </View>
    ),
    'Search boxes': () => (
      <View style={styles.column}>
        <Search width={343} placeholder="Goods, waybill or note" />
        <Search width={343} placeholder="Not now" disabled gray borderColor={colors.line} />
      </View>
    ),
  },
}
export default group

const styles = StyleSheet.create({
  screen: { height: 480, gap: space.s },
  column: { gap: space.m },
  shelf: { paddingHorizontal: space.s },
  goods: { marginHorizontal: space.xs },
  row: {
    marginBottom: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  note: { height: 44, paddingHorizontal: space.m, borderRadius: radius.m, backgroundColor: colors.surface },
})
