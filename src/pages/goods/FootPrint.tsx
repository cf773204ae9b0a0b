/*
 * Lists the goods that a signed-in member has viewed, newest day by day, with a heading per day
 * and the time on each card. `useList` loads the visits page by page through `fetchData`, and
 * `footprintRows` turns the loaded visits into rows that are either a heading or a visit. A change
 * of member or a return to the screen loads the list again. Visitors get an error result instead
 * of a request.
 */
import { StyleSheet, View } from 'react-native'

import { division } from '@/base/decimal'
import { localTime } from '@/base/localTime'
import { Empty } from '@/components/Empty'
import { MallGoodsRowItem } from '@/components/goods/MallGoodsRowItem'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useOnRefocus } from '@/components/useOnRefocus'
import { useOnValueChange } from '@/components/useOnValueChange'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { BrowseRecord } from '@/services/mallApi/types'
import { useAppSelector } from '@/store/hooks'

import { dayLabel, footprintRows } from './footprints'

/** The goods that the member has viewed, grouped by day. */
export default function FootPrint() {
  const { memberCode, id } = useAppSelector((state) => state.user)
  // The id stands in for a missing member code, as a string: 42 becomes "42". With neither, the
  // result is empty, which `fetchData` takes as not signed in.
  const member = memberCode || (id ? String(id) : '')
  const list = useList<BrowseRecord>({
    pageSize: 20,
    fetchData: async (query, options) => {
      // Visitors have no browsing history. The error makes the list offer the sign-in.
      if (!member) return { error: { success: false } }
      const { pageNum, pageSize, hasNextPage } = query
      // `limit` and `pageSize` carry the same number, so both have to follow a change of the page
      // size.
      const reply = await mallApi.getBehaviorRecentItems(
        {
          memberCode: member,
          behaviorType: 1,
          limit: pageSize,
          pageNum,
          hasNextPage,
          pageSize,
        },
        options,
      )
      const { success, data } = reply
      // A reply that reports success but has no data is treated as failed too. The whole reply is
      // handed on as the error.
      if (!success || !data) return { error: reply }
      // A missing list counts as an empty page and a missing total as 0, so the list has defined
      // values to work with.
      return { data: { list: data.data ?? [], total: data.total ?? 0 } }
    },
  })
  // The query is empty because `fetchData` reads the member itself. Signing in changes `member`
  // from an empty string to a code, which starts the loading.
  useOnValueChange(member, () => list.getList({}, true))
  // Reloads the list: goods that were viewed in the meantime move to the top.
  useOnRefocus(() => void list.refresh({ rows: list.items.length }))

  // `rows` contains headings besides the visits, whereas `list.items` contains visits alone; the
  // refresh above counts the latter. The `in` check tells the two kinds apart for key, type and
  // display. The index is part of the key because the same goods can appear under several days.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('text.footPrint')} />
      <PagedList
        list={list}
        rows={footprintRows(list.items)}
        keyOf={(row, index) =>
          'day' in row ? `header_${row.day}_${index}` : `item_${row.visit.itemId}_${index}`
        }
        getItemType={(row) => ('day' in row ? 'day' : 'visit')}
        renderRow={(row) =>
          'day' in row ? (
            <Txt role="heading" style={styles.day}>
              {dayLabel(row.day)}
            </Txt>
          ) : (
            <Visit visit={row.visit} />
          )
        }
        empty={<NoVisits />}
        onEndReachedThreshold={0.2}
        contentContainerStyle={styles.content}
      />
    </View>
  )
}

/**
 * One visit as a card. The price is divided by 100, so 990 becomes 9.9, and the store's name takes
 * the place of the description. The time needs no date, as the heading above gives the day.
 */
const Visit = ({ visit }: { visit: BrowseRecord }) => (
  <View style={styles.card}>
    <MallGoodsRowItem
      itemData={{
        id: visit.itemId,
        itemId: visit.itemId,
        title: visit.itemTitle,
        image: visit.itemPic,
        price: division(visit.itemPrice, 100),
        desc: visit.itemShopName,
      }}
      containerStyle={styles.goods}
      infoContainerStyle={styles.info}
    />
    <Txt style={styles.time}>{localTime(visit.lastVisitTime, 'HH:mm')}</Txt>
  </View>
)

/**
 * The tip is left empty because the two texts inside replace it.
 */
const NoVisits = () => (
  <Empty tipText="">
    <Txt style={type.body}>{$t('text.noFootPrint')}</Txt>
    <Txt style={styles.faint}>{$t('text.noFootPrintDesc')}</Txt>
  </Empty>
)

/**
 * `overflow: 'hidden'` clips the goods to the card's rounded corners.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.m },
  day: { ...type.subtitle, paddingVertical: space.s },
  card: {
    marginBottom: space.s,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    overflow: 'hidden',
  },
  goods: { width: '100%' },
  // Leaves space for the time in the corner of the card.
  info: { paddingTop: space.l },
  time: { ...type.caption, position: 'absolute', top: space.s, right: space.m, color: colors.textFaint },
  faint: { ...type.caption, marginTop: space.xs, color: colors.textFaint },
})
