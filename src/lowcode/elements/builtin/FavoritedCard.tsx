/*
 * Shows up to three goods in a fading carousel: the member's favourites, topped up with search
 * results for one of their interests. Both sources are mapped to one item shape, so the carousel
 * needn't know where an item came from. Loading starts again when the member or their interests
 * change, and when the screen regains focus. If nothing was found, a single placeholder takes the
 * place of the goods.
 */
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native'

import { division } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { useOnRefocus } from '@/components/useOnRefocus'
import { $t } from '@/i18n/language'
import type { ApiResponse } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import { useAppSelector } from '@/store/hooks'
import { useCurrencyRate } from '@/utils/currency'
import { navigationService } from '@/utils/navigationService'

import { CardPicture } from './CardPicture'
import { FadeCarousel } from './FadeCarousel'

export interface FavoritedCardItem {
  id?: string | number
  itemId?: string | number
  title?: string
  pictUrl?: string
  image?: string
  shopName?: string
  collectNum?: string | number
  /** In yuan. 0 if there is no price. */
  price: string | number
  /**
   * `hot` marks the placeholder, which has no goods behind it and so opens no detail page.
   */
  type: 'favorited' | 'recommended' | 'hot'
}

export interface FavoritedCardProps {
  autoScrollInterval?: number
  onItemPress?: (item: FavoritedCardItem) => void
  containerStyle?: StyleProp<ViewStyle>
  /** Has no effect. Accepted for callers that pass it. */
  showIndicator?: boolean
}

/**
 * Serves as page size of both requests and as the limit when the lists are joined.
 */
const maxItems = 3

async function fetchFavourites(memberCode: string): Promise<FavoritedCardItem[]> {
  // Without a member no request is made, and suggestions fill the whole carousel.
  if (!memberCode) return []
  const query = { memberCode, platformType: 'tbGlobal', collectType: 1, page: 1, pageSize: maxItems } as const
  const { success, data } = await mallApi.newCollectList(query)
  // An unsuccessful reply counts as no favourites. Only a rejected request is treated as a failure
  // in `fetchEntries`.
  return ((success && data?.data) || []).map((row) => ({
    id: row.id,
    itemId: row.itemId,
    title: row.itemTitle,
    pictUrl: row.itemPic,
    image: row.itemPic,
    // Prices of favourites are in fen.
    price: row.itemPrice ? division(row.itemPrice, 100) : 0,
    shopName: row.itemShopName,
    collectNum: row.collectNum,
    type: 'favorited',
  }))
}

async function fetchSuggestions(likeTypes = ''): Promise<FavoritedCardItem[]> {
  // Takes the first interest that isn't blank: ",shoes,bags" searches for "shoes". Without one, a
  // general keyword in the current language is used.
  const keyword =
    likeTypes.split(',').find((name) => name.trim()) ?? $t('goods.favoritedCard.hotSaleProducts')
  const { data } = await mallApi.globalTbGoodsItemList({ pageNo: 1, pageSize: maxItems, keyword })
  // The two ids stand in for each other if one is missing. A coupon price goes before the normal
  // price, and 0 means that neither is known.
  return (data?.dataList ?? []).slice(0, maxItems).map((row: Record<string, any>) => ({
    id: row.id || row.itemId,
    itemId: row.itemId || row.id,
    title: row.title || row.subject,
    pictUrl: row.pictUrl || row.imageUrl,
    image: row.pictUrl || row.imageUrl,
    price: row.couponPrice || row.price || 0,
    shopName: row.shopName,
    type: 'recommended',
  }))
}

/**
 * A function, so that the title is translated when it is rendered and not once when the module
 * loads.
 */
const placeholder = (): FavoritedCardItem => ({
  title: $t('goods.favoritedCard.hotProducts'),
  price: 0,
  type: 'hot',
})

/**
 * Loads the member's favourites and adds suggested goods if there are fewer than three. `success` is `false` if a
 * request failed and there is nothing to show.
 */
async function fetchEntries(
  memberCode: string,
  likeTypes?: string,
): Promise<ApiResponse<FavoritedCardItem[]>> {
  let success = true
  // Turns a rejected request into an empty list and notes the failure in `success`. This way a
  // failure of the favourites still lets the suggestions load.
  const orEmpty = (work: Promise<FavoritedCardItem[]>, failure: string) =>
    work.catch((error): FavoritedCardItem[] => {
      console.warn($t(`goods.favoritedCard.errors.${failure}`), String(error))
      success = false
      return []
    })
  // The requests run one after the other because the number of favourites decides whether
  // suggestions are needed.
  const data = await orEmpty(fetchFavourites(memberCode), 'fetchFavoritedFailed')
  if (data.length < maxItems) {
    const suggestions = await orEmpty(fetchSuggestions(likeTypes), 'fetchRecommendedFailed')
    // Fills just the free places: two favourites leave room for one suggestion. There is no check
    // for goods that appear in both lists.
    data.push(...suggestions.slice(0, maxItems - data.length))
  }
  // One failed request doesn't count as long as the other gave something to show.
  return { success: success || data.length > 0, msg: '', data }
}

/** Carousel of three goods: favourites, then suggestions. */
export function FavoritedCard({ autoScrollInterval, onItemPress, containerStyle }: FavoritedCardProps) {
  const memberCode = useAppSelector((state) => state.user.memberCode)
  const likeTypes = useAppSelector((state) => state.userLike.userLikeInfo?.likeTypes)
  const { data, loading, reload } = useLoad(
    () => fetchEntries(memberCode, likeTypes),
    [memberCode, likeTypes],
  )
  // The member may have changed their favourites on other screens.
  useOnRefocus(() => void reload())

  const open = (item: FavoritedCardItem) => {
    // A handler from the caller replaces the navigation, and it also receives presses on the
    // placeholder.
    if (onItemPress) return onItemPress(item)
    const { type, itemId, id } = item
    if (type !== 'hot' && itemId) navigationService.navigate('TbGlobalGoodsDetail', { itemId, id })
  }
  return (
    <FadeCarousel
      entries={data?.length ? data : [placeholder()]}
      loading={loading && !data}
      loadingText={$t('goods.favoritedCard.loading')}
      interval={autoScrollInterval}
      style={containerStyle}
      renderEntry={(item) => <CarouselItem item={item} onPress={() => open(item)} />}
    />
  )
}

/**
 * An item with price 0, such as the placeholder, shows its picture alone, without the price and
 * the line below it. Other prices are converted to the member's currency here, at render time.
 */
function CarouselItem({ item, onPress }: { item: FavoritedCardItem; onPress: () => void }) {
  const { getCurrencySymbol, convertAmount } = useCurrencyRate()
  return (
    <Press onPress={onPress} style={styles.card}>
      <CardPicture source={item.image || item.pictUrl} label={item.title} />
      {item.price ? (
        <>
          <Txt numberOfLines={1} style={styles.price}>
            {`${getCurrencySymbol() ?? ''}${convertAmount(item.price)}`}
          </Txt>
          <Txt numberOfLines={1} style={styles.tag}>
            {$t('goods.favoritedCard.peopleCollected')}
          </Txt>
        </>
      ) : null}
    </Press>
  )
}

/**
 * The card is as large as the height of `FadeCarousel`, and what doesn't fit is cut off.
 */
const styles = StyleSheet.create({
  card: { width: tpx(86), height: tpx(86), alignItems: 'center', overflow: 'hidden' },
  price: { fontSize: tpx(12), lineHeight: tpx(17), fontWeight: '600', color: colors.price },
  tag: {
    maxWidth: '100%',
    paddingHorizontal: tpx(3),
    borderRadius: radius.s,
    fontSize: tpx(11),
    lineHeight: tpx(15),
    color: '#C23B00',
    backgroundColor: '#FFF1EA',
  },
})
