/*
 * Shows one store's goods with search, sort order, price filter and a button to follow the store.
 * Nearly everything the member does ends in `load`, which combines store, words and changed
 * filters and passes them to `find` from `useGoodsResults`; the results come back through `list`
 * and `filters`. The two panels are opened through refs. Leaving a search is a step of its own:
 * the first press on back returns to all goods of the store, the next one leaves the screen.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { ParamsOf } from '@/base/pagePaths'
import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { ShareCard } from '@/components/share/ShareCard'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useOnRefocus } from '@/components/useOnRefocus'
import { useOnValueChange } from '@/components/useOnValueChange'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { GoodsResultList } from './GoodsResultList'
import type { SearchFilters } from './goodsSearch'
import { PriceFilterPanel } from './PriceFilterPanel'
import { ResultBar } from './ResultBar'
import { HeadIcon, SearchHead } from './SearchHead'
import { useFavourite } from './useFavourite'
import { useGoodsResults } from './useGoodsResults'

/** The goods of one marketplace store. The `key` resets search and filters when another store is opened. */
export default function GoodsShop(screen: ScreenProps<'GoodsShop'>) {
  return <StoreGoods key={screen.route.params?.shopId} {...screen} />
}

function StoreGoods({ navigation, route }: ScreenProps<'GoodsShop'>) {
  // Both default to an empty string, so a link without parameters still renders.
  const { shopId = '', shopAvatar = '' } = route.params ?? {}
  const [text, setText] = useState('')
  // Set by a submitted search, not by typing. It decides what the back button does.
  const [hasSearched, setSearched] = useState(false)
  const { list, filters, find } = useGoodsResults()
  // Links may lack the store's name, but its goods include it. The name stays while a search finds nothing.
  const [nameOfGoods, setNameOfGoods] = useState('')
  const currentName = String(list.items[0]?.shopName ?? '')
  // Setting state while rendering makes React render again at once. The comparison ends this:
  // after the name has been stored, both are equal. Without it the component would render
  // endlessly. The check for an empty name keeps the last one while no goods are listed.
  if (currentName && currentName !== nameOfGoods) setNameOfGoods(currentName)
  const shopName = route.params?.shopName || nameOfGoods
  const filter = useRef<PopupHandle>(null)
  const more = useRef<PopupHandle>(null)

  // `changes` holds just the filters that differ, for example the sort order. Words of blanks are
  // trimmed to an empty string and sent as undefined, which means no keyword. Sorting and
  // filtering use the text that is in the field at that moment.
  const load = (changes?: Partial<SearchFilters>, words = text) =>
    // Without a store, a search by words would find the goods of all stores.
    find({ shopId, keyword: (shopId && words.trim()) || undefined }, changes)
  // Wrapped in a function so that `load` gets no arguments from the hook, which it would take for
  // filters.
  useOnValueChange([shopId], () => load())
  useOnRefocus(() => load())

  function search() {
    setSearched(true)
    load()
  }
  function goBack() {
    if (!hasSearched) return saveGetback(navigation)
    setSearched(false)
    setText('')
    // The empty words are passed explicitly: `text` in this render still holds the old ones, so
    // the default would repeat the search that is being left.
    load({}, '')
  }

  // The panel starts from the prices in `filters`, so it shows those in force. One price is enough
  // to mark the results as filtered: a minimum of "10" with an empty maximum gives true. Clearing
  // resets both prices and the mark together.
  return (
    <View style={styles.screen}>
      <SearchHead
        text={text}
        onText={setText}
        onSubmit={search}
        onBack={goBack}
        placeholder={$t('goods.searchStoreProducts')}
        inField={
          <HeadIcon
            icon="cameraLine"
            label={$t('goods.searchByPhoto')}
            onPress={() => navigationService.navigate('SearchPage', { searchImage: true })}
          />
        }
      >
        <HeadIcon icon="more" label={$t('goods.more')} onPress={() => more.current?.open()} />
      </SearchHead>
      <Store shopId={shopId} shopName={getTransfersTextByKey(shopName)} shopAvatar={shopAvatar} />
      <ResultBar
        filters={filters}
        onSort={(sort) => load({ sort })}
        onFilter={() => filter.current?.open()}
      />
      <GoodsResultList list={list} />
      <PriceFilterPanel
        ref={filter}
        initialMinPrice={filters.minPrice}
        initialMaxPrice={filters.maxPrice}
        onConfirm={(minPrice, maxPrice) =>
          load({ minPrice, maxPrice, isFiltered: filters.isFiltered || Boolean(minPrice || maxPrice) })
        }
        onClear={() => load({ minPrice: '', maxPrice: '', isFiltered: false })}
      />
      <ShareCard ref={more} hideShare title="" />
    </View>
  )
}

/**
 * The store's head with its follow button. `useFavourite` finds the state by the store's id; the
 * name is added on toggling, so that it is part of what is handed over for saving.
 */
function Store({ shopId, shopName, shopAvatar }: ParamsOf<'GoodsShop'>) {
  const [isFollowed, toggle] = useFavourite({ itemShopId: shopId })
  return (
    <View style={styles.store}>
      <Picture source={shopAvatar || loadImage('store')} style={styles.avatar} />
      <Txt role="heading" numberOfLines={1} style={styles.name}>
        {shopName}
      </Txt>
      <Press
        small="tall"
        aria-pressed={isFollowed}
        onPress={() => toggle({ itemShopId: shopId, itemShopName: shopName })}
        style={[styles.follow, isFollowed && styles.followed]}
      >
        <Txt style={[styles.followText, isFollowed && styles.followedText]}>
          {$t(isFollowed ? 'goods.storeFollowed' : 'goods.followStore')}
        </Txt>
      </Press>
    </View>
  )
}

/**
 * `followed` and `followedText` come later in their style arrays and thereby override the colours
 * of the normal button.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  store: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m },
  avatar: { width: tpx(44), height: tpx(44), borderRadius: radius.m, backgroundColor: colors.surface },
  name: { ...type.subtitle, flex: 1 },
  follow: {
    minHeight: tpx(32),
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  followed: { backgroundColor: colors.line },
  followText: { ...type.strong, color: colors.onAccent },
  followedText: { color: colors.textSoft },
})
