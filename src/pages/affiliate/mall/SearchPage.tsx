/*
 * Runs the affiliate goods search as one screen with two states: the search history before a
 * search, and a sortable two-column list of results after it. Submitting the field or picking a
 * history entry leads to `search`, which switches the state and asks `list` for goods through
 * `findGoods`. The marketplace and sort order are kept as state next to the searched keyword, so
 * `change` can repeat a search with one of them replaced. Going back from the results returns to
 * the history first, and a second time leaves the screen.
 */
import { useState } from 'react'
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { constKeys } from '@/base/storageKeys'
import { Empty } from '@/components/Empty'
import { SearchHistory } from '@/components/goods/SearchHistory'
import { useSearchHistory } from '@/components/goods/useSearchHistory'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { TbDistributionGoodsItem } from '@/lowcode/elements/goods/TbDistributionGoodsItem'
import { SearchHead } from '@/pages/goods/SearchHead'
import type { DistributionGoodsItem } from '@/services/mallApi/types'
import { showAlert } from '@/utils/messages'
import { saveGetback } from '@/utils/navigation'

import { findGoods, sorts, type RebateSearch, type SearchMarket, type Sort } from './goodsSearch'

/**
 * The values are those that `findGoods` tests to choose the endpoint, while the labels are
 * translation keys that are resolved during rendering.
 */
const markets: { label: string; value: SearchMarket }[] = [
  { label: 'common.taobao', value: 'taobao' },
  { label: 'common.pdd', value: 'pinduoduo' },
]

/** Searches affiliate goods on Taobao and PDD. */
export default function SearchPage({ navigation, route }: ScreenProps<'TbDistributionMallSearchPage'>) {
  // A keyword from the route only fills the field. The screen still starts before the search, so
  // the member has to submit it.
  const [text, setText] = useState(route.params?.searchText ?? '')
  const [isBeforeSearch, setBeforeSearch] = useState(true)
  /** Keyword of the displayed results. The search field may contain another keyword. */
  const [searchedKeyword, setSearchedKeyword] = useState('')
  const [market, setMarket] = useState<SearchMarket>('taobao')
  const [sort, setSort] = useState<Sort>('')
  const history = useSearchHistory(constKeys.DISTRIBUTION_MALL_SEARCH_HISTORY_KEY)
  // The list belongs to the page and not to the results view, because `search` calls `getList` in
  // the same handler that first makes `PagedList` appear.
  const list = useList<DistributionGoodsItem>({ fetchData: findGoods })

  // Takes the keyword as a parameter because a picked history entry isn't in `text` yet: state set
  // here can be read only after the next render. For the same reason `getList` gets `keyword`
  // directly and not `searchedKeyword`.
  function search(keyword: string) {
    Keyboard.dismiss()
    setText(keyword)
    setBeforeSearch(false)
    setSearchedKeyword(keyword)
    list.getList({ market, keyword, sort } satisfies RebateSearch, true)
  }
  function submit() {
    // Trimming serves this test alone. A field with just spaces shows the alert, but " bag" is
    // stored and searched with its space.
    if (!text.trim()) return showAlert($t('common.tip'), $t('goods.pleaseInputSearchKeyword'))
    history.add(text)
    search(text)
  }
  /** Changes the marketplace or the sort order. Repeats the search, unless the member has not searched yet. */
  function change(changes: { market?: SearchMarket; sort?: Sort }) {
    // `changes` is spread last so that it wins over the current values. With Taobao and
    // 'PRICE_ASC', a change to `{ market: 'pinduoduo' }` keeps 'PRICE_ASC', and `{ sort: '' }`
    // really resets the order, since an empty string is a valid sort.
    const next = { market, sort, ...changes }
    setMarket(next.market)
    setSort(next.sort)
    // Uses `next`, as the state set above still has its old values in this call. If the results
    // are for "bag" and the field already says "shoes", this loads "bag" again.
    if (!isBeforeSearch) list.getList({ ...next, keyword: searchedKeyword } satisfies RebateSearch, true)
  }
  // Clears the field but keeps the marketplace and sort order, which the next search then uses.
  function goBack() {
    if (isBeforeSearch) return saveGetback(navigation)
    setBeforeSearch(true)
    setText('')
  }

  // The history has `keyboardShouldPersistTaps` because the focused field keeps the keyboard open,
  // and a first tap on an entry would otherwise just close it. Pressing the chosen marketplace
  // does nothing, whereas pressing the chosen sort order loads the results again. Row keys fall
  // back from `id` to `itemId` and then to the position, such as "#3".
  return (
    <View style={styles.screen}>
      <SearchHead
        text={text}
        onText={setText}
        onSubmit={submit}
        onBack={goBack}
        placeholder={isBeforeSearch ? $t('goods.hotProducts') : text}
        autoFocus
      >
        {isBeforeSearch ? (
          <Press small onPress={submit}>
            <Txt style={styles.button}>{$t('goods.search')}</Txt>
          </Press>
        ) : null}
      </SearchHead>
      <View role="tablist" style={styles.markets}>
        {markets.map(({ label, value }) => (
          <Press
            key={value}
            role="tab"
            aria-selected={market === value}
            onPress={() => market !== value && change({ market: value })}
            style={styles.market}
          >
            <Txt style={market === value ? type.strong : styles.other}>{$t(label)}</Txt>
            <View style={[styles.underline, market === value && styles.chosenLine]} />
          </Press>
        ))}
      </View>
      {isBeforeSearch ? (
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.start}>
          <SearchHistory history={history} onPick={search} />
        </ScrollView>
      ) : (
        <>
          <View role="tablist" style={styles.sorts}>
            {sorts.map(({ label, value }) => (
              <Press
                key={value}
                role="tab"
                aria-selected={sort === value}
                onPress={() => change({ sort: value })}
                style={styles.sort}
              >
                <Txt numberOfLines={1} style={sort === value ? styles.chosen : styles.other}>
                  {$t(label)}
                </Txt>
              </Press>
            ))}
          </View>
          <PagedList
            list={list}
            orderedRows={0}
            columns={2}
            keyOf={(item, index) => String(item.id || item.itemId || `#${index}`)}
            renderRow={(item) => (
              <View style={styles.cell}>
                <TbDistributionGoodsItem options={item} />
              </View>
            )}
            empty={<Empty tipText={$t('text.noGoods')} iconType="goods" />}
            onEndReachedThreshold={0.1}
            keyboardShouldPersistTaps="handled"
            keyboardDismissMode="on-drag"
            contentContainerStyle={styles.results}
          />
        </>
      )}
    </View>
  )
}

/**
 * Each marketplace tab renders its underline and only the chosen one gets a colour, so the tabs
 * keep their layout when the choice moves.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  button: { ...type.strong, color: colors.accent },
  markets: { flexDirection: 'row', backgroundColor: colors.surface },
  market: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.xs, height: tpx(44) },
  underline: { width: tpx(24), height: tpx(3), borderRadius: tpx(2) },
  chosenLine: { backgroundColor: colors.accent },
  start: { padding: space.l },
  sorts: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: space.s },
  sort: { flexShrink: 1, justifyContent: 'center', minHeight: tpx(40), paddingHorizontal: space.s },
  other: { ...type.body, color: colors.textSoft },
  chosen: { ...type.strong, color: colors.accent },
  cell: { alignItems: 'center' },
  results: { paddingTop: space.xs },
})
