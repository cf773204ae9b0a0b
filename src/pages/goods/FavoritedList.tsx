/*
 * Shows what the member has saved, on one tab for goods and one for stores, with a search field
 * above both. The screen holds the typed text, the submitted search and the tab. The tab's
 * component passes the submitted search to `useFavourites`, which loads the pages, converts their
 * rows and reloads after a new search, a change of member or a return to the screen. Goods are
 * drawn by `GoodsResultList`, stores as rows that open the `GoodsShop` screen.
 */
import dayjs from 'dayjs'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { division } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { useOnRefocus } from '@/components/useOnRefocus'
import { useOnValueChange } from '@/components/useOnValueChange'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { FavoriteItem } from '@/services/mallApi/types'
import { useAppSelector } from '@/store/hooks'
import { saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { createFavouritePages } from './favouritePages'
import { GoodsResultList } from './GoodsResultList'
import { ModeButton } from './ResultBar'
import { HeadIcon, SearchHead } from './SearchHead'

/** `run` increases with each search, so that searching for the same words again reloads the list. */
interface Search {
  /**
   * The submitted words, which lag behind the text in the field until the member searches. Empty
   * means no restriction by words.
   */
  words: string
  run: number
}

/** The member's favourite goods and stores. */
export default function FavoritedList({ navigation }: ScreenProps) {
  const [tab, setTab] = useState<'goods' | 'shops'>('goods')
  const [text, setText] = useState('')
  const [search, setSearch] = useState<Search>({ words: '', run: 0 })
  // Searching for "shoes" twice gives run 1 and then run 2, so the second search differs from the
  // first although its words are the same.
  const find = (words: string) => setSearch({ words, run: search.run + 1 })
  const clear = () => {
    setText('')
    // The empty words are passed directly, because `text` still holds the old words until the next
    // render.
    find('')
  }
  const isGoods = tab === 'goods'
  // `Goods` and `Shops` are different components in the same place, so changing the tab unmounts
  // one list and starts the other afresh. The submitted search lives up here and therefore carries
  // over to the other tab.
  return (
    <View style={styles.screen}>
      <SearchHead
        text={text}
        onText={setText}
        onSubmit={() => find(text)}
        onBack={() => saveGetback(navigation)}
        placeholder={$t(isGoods ? 'goods.favoritedList.searchGoods' : 'goods.favoritedList.searchShops')}
        inField={
          text ? (
            <HeadIcon icon="close" label={$t('goods.clear')} onPress={clear} />
          ) : (
            <HeadIcon icon="search" label={$t('goods.search')} onPress={() => find(text)} />
          )
        }
      >
        {isGoods ? <ModeButton /> : null}
      </SearchHead>
      <BarTab
        type="line"
        options={[
          { label: $t('goods.favoritedList.tabGoods'), value: 'goods' as const },
          { label: $t('goods.favoritedList.tabShops'), value: 'shops' as const },
        ]}
        current={tab}
        onCurrentChange={setTab}
        activeColor={colors.accent}
        defaultColor={colors.textSoft}
        containerStyle={styles.tabs}
      />
      {isGoods ? <Goods search={search} /> : <Shops search={search} />}
    </View>
  )
}

/**
 * Loads one kind of favourite for the signed-in member. The caller chooses the kind with
 * `collectType`, 1 for goods and 2 for stores, and `toEntry` turns each loaded row into what its
 * list displays.
 */
function useFavourites<Entry>(
  collectType: FavoriteItem['collectType'],
  search: Search,
  toEntry: (row: FavoriteItem) => Entry,
) {
  const memberCode = useAppSelector((state) => state.user.memberCode)
  // The initializer runs once per mount, so the same page function serves all renders. A later
  // change of `collectType` would have no effect; both callers pass a constant.
  const [fetchPage] = useState(() => createFavouritePages(collectType))
  const list = useList<Entry>({
    pageSize: 20,
    fetchData: async (query, options) => {
      const { data, error } = await fetchPage(query, options)
      // Without data, `data` stays undefined and the error is passed on, so a failed request isn't
      // mistaken for an empty page. Otherwise only the rows are replaced, and the other fields of
      // the page are kept.
      return { data: data && { ...data, list: data.list?.map(toEntry) }, error }
    },
  })
  // Spreading `search` makes `run` part of the compared value, which is what lets a repeated
  // search through. The query itself gets just the member and the words.
  useOnValueChange({ memberCode, ...search }, ({ words }) => list.getList({ memberCode, words }, true))
  // Reloads the list, since the member may have removed a favourite on the item's own screen.
  useOnRefocus(() => void list.refresh({ rows: list.items.length }))
  return list
}

/**
 * Maps a saved row to the shape that the goods list takes. Prices arrive in hundredths: an
 * `itemPrice` of 1250 becomes 1250 / 100 = 12.5. `id` is that of the saved row, while `itemId`
 * identifies the goods.
 */
const toGoods = (row: FavoriteItem): GoodsItem => ({
  id: row.id,
  itemId: row.itemId,
  title: row.itemTitle,
  pictUrl: row.itemPic,
  image: row.itemPic,
  shopId: row.itemShopId,
  shopName: row.itemShopName,
  collectNum: row.collectNum,
  price: division(row.itemPrice, 100),
  tbGlobal: true,
})

const Goods = ({ search }: { search: Search }) => (
  <GoodsResultList
    list={useFavourites(1, search, toGoods)}
    emptyText={$t('goods.favoritedList.emptyGoods')}
  />
)

/**
 * Stores need no conversion, since `Shop` reads the fields of the saved row directly.
 */
const sameRow = (row: FavoriteItem) => row

function Shops({ search }: { search: Search }) {
  const list = useFavourites(2, search, sameRow)
  return (
    <PagedList
      list={list}
      renderRow={(row) => <Shop shop={row} />}
      empty={<Empty tipText={$t('goods.favoritedList.emptyShops')} iconType="content" />}
      onEndReachedThreshold={0.1}
      contentContainerStyle={styles.content}
    />
  )
}

function Shop({ shop: { itemShopId, itemShopName, itemPic, createdAt } }: { shop: FavoriteItem }) {
  // Name and picture travel along with the id, so the store's screen has them before its goods
  // have loaded.
  const open = () =>
    navigationService.navigate('GoodsShop', {
      shopId: itemShopId,
      shopName: itemShopName,
      shopAvatar: itemPic,
    })
  // Not `dayjs(undefined)`, which is the current time.
  const saved = dayjs(createdAt ?? null)
  // A store with a missing or empty picture gets the general store image. A row without a valid
  // date omits the whole line, including its caption.
  return (
    <Press onPress={open} style={styles.shop}>
      <Picture source={itemPic || loadImage('store')} style={styles.avatar} />
      <View style={styles.facts}>
        <Txt numberOfLines={1} style={type.strong}>
          {itemShopName}
        </Txt>
        {saved.isValid() ? (
          <Txt style={styles.faint}>
            {`${$t('goods.favoritedList.savedAt')} ${saved.toDate().toLocaleDateString()}`}
          </Txt>
        ) : null}
      </View>
      <View style={styles.visit}>
        <Txt style={styles.visitText}>{$t('goods.favoritedList.visitStore')}</Txt>
      </View>
    </Press>
  )
}

/**
 * `facts` takes the width that picture and button leave, so a long store name is cut off instead
 * of pushing the button out of the row.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  tabs: { paddingHorizontal: space.s },
  content: { padding: space.m },
  shop: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    marginBottom: space.s,
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  avatar: { width: tpx(48), height: tpx(48), borderRadius: radius.m, backgroundColor: colors.field },
  facts: { flex: 1, gap: space.xs },
  faint: { ...type.caption, color: colors.textFaint },
  visit: {
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  visitText: { ...type.strong, color: colors.accent },
})
