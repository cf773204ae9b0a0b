/*
 * Shows one item as a single scrolling list: gallery, facts, store and description form the
 * header, and suggested goods follow. `useGoods` supplies the data in two stages: `shown` can be
 * filled from the tapped card at once, while `detail` exists only after the full record has
 * loaded. Scrolling and tabs are linked in both directions through the measured section heights:
 * `updateSection` turns an offset into a tab, and `showSection` turns a tab into an offset. The
 * list, the top bar and the popups are controlled through refs.
 */
import type { FlashListRef } from '@shopify/flash-list'
import { useEffect, useRef, useState } from 'react'
import { Platform, StyleSheet, View, type LayoutChangeEvent } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { division } from '@/base/decimal'
import { pageScreensConfig } from '@/base/pagePaths'
import { tpx, transStatusBarHeight } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import { StickyFooter } from '@/components/StickyFooter'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { HtmlRender } from '@/components/html/HtmlRender'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import type { ScreenProps } from '@/components/screenMap'
import { ShareCard } from '@/components/share/ShareCard'
import { Spinner } from '@/components/Spinner'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useOnRefocus } from '@/components/useOnRefocus'
import { joinUrl, qebCollectionBaseSite } from '@/config/site'
import { $t } from '@/i18n/language'
import { clearImageMemory } from '@/platform/imageMemory'
import type { Id } from '@/services/mainApi/types'
import { useAppSelector } from '@/store/hooks'
import { saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'
import { openSignIn } from '@/utils/signInPrompt'

import { taobao } from '../market'
import { SuggestedGoods } from '../SuggestedGoods'
import { useCartCount } from '../useCartCount'
import { useFavourite } from '../useFavourite'
import { useSuggestedGoods } from '../useSuggestedGoods'
import { BuySheet } from './BuySheet'
import { FooterIcon } from './FooterIcon'
import { GoodsDetailInfo } from './GoodsDetailInfo'
import { GoodsDetailStoreCard, openStore } from './GoodsDetailStoreCard'
import { GoodsDetailStoreCardRecommend } from './GoodsDetailStoreCardRecommend'
import { GoodsDetailTopBar, whiteBarHeight, type GoodsDetailTopBarHandle } from './GoodsDetailTopBar'
import { GoodsImageBanner } from './GoodsImageBanner'
import { favouriteOf, gallerySlides, priceOf } from './goodsRecord'
import { useGoods } from './useGoods'

/** The sections of the screen, from top to bottom. */
const blocks = ['goods', 'store', 'detail', 'recommend'] as const
type Block = (typeof blocks)[number]

const shareAddress = (itemId: Id | undefined) =>
  joinUrl(qebCollectionBaseSite, `${pageScreensConfig.TbGlobalGoodsDetail}?id=${itemId}&itemId=${itemId}`)

/**
 * Limits pictures in the description to the design width, and `height: 'auto'` keeps their
 * proportions. On web, `!important` is there to win over widths set inline in the item's HTML.
 */
const pictureStyle = {
  img: { maxWidth: Platform.OS === 'web' ? `${tpx(375)}px !important` : tpx(375), height: 'auto' },
}

export default function TbGoodsDetail({ navigation, route }: ScreenProps<'TbGlobalGoodsDetail'>) {
  // A route may carry the item as `itemId` or just as `id`, and `shareAddress` writes both.
  // `route.params` itself may be missing.
  const { id, itemId = id } = route.params ?? {}
  const { shown, detail, loading, error, isGone, reload } = useGoods(itemId)
  const user = useAppSelector((state) => state.user)
  const { count, refresh } = useCartCount(taobao)
  const [isFavourite, toggleFavourite] = useFavourite({ itemId })
  // The keyword is empty until the full record brings its category name, even if the tapped card
  // already has one.
  const suggestions = useSuggestedGoods({ keyword: detail?.categoryName ?? '' }, taobao)
  const { top } = useSafeAreaInsets()

  const list = useRef<FlashListRef<GoodsItem>>(null)
  const bar = useRef<GoodsDetailTopBarHandle>(null)
  const share = useRef<PopupHandle>(null)
  const panel = useRef<PopupHandle>(null)
  // Kept in a ref because the heights are needed only when the member scrolls or taps a tab.
  // Storing them as state would render the screen again after every layout.
  const heights = useRef<Partial<Record<Block, number>>>({})
  const [isScrolled, setIsScrolled] = useState(false)
  const [isAddCart, setIsAddCart] = useState(false)

  useOnRefocus(refresh)
  // The effect returns `clearImageMemory` as its cleanup, so the call happens when the screen
  // unmounts, not when it opens.
  useEffect(() => clearImageMemory, [])

  // Web: `onLayout` isn't called for a view that has only moved. So the positions are calculated from the heights.
  const measure = (block: Block, { nativeEvent }: LayoutChangeEvent) => {
    // 'recommend' is never measured. As the last section, it has nothing below it whose position
    // depends on its height.
    heights.current[block] = nativeEvent.layout.height
  }
  /** Returns the scroll offset at which a section begins right below the top bar. */
  const offsetOf = (section: string) => {
    // `section` must be one of `blocks`. For an unknown name `indexOf` gives -1, and `slice(0,
    // -1)` would take all sections but the last.
    const above = blocks.slice(0, blocks.indexOf(section as Block))
    // Adds the gap that the header leaves after each section. With 'goods' 900 and 'store' 200
    // high, 'detail' begins at 1100 + 2 * `space.s`. A section that isn't laid out yet counts as
    // 0.
    const start = above.reduce((sum, block) => sum + (heights.current[block] ?? 0) + space.s, 0)
    // The top bar covers the start of the list, so its height is subtracted. For 'goods' that
    // would give a negative offset, hence the limit of 0.
    return Math.max(0, start - whiteBarHeight - transStatusBarHeight(top))
  }
  const updateSection = (y: number) => {
    // React skips the render when the value stays the same, so calling this on every scroll event
    // is cheap.
    setIsScrolled(y > tpx(400))
    // A section counts as reached tpx(150) before its top arrives at the bar.
    const isReached = (section: string) => y >= offsetOf(section) - tpx(150)
    // The lower section is tested first: whoever has reached 'recommend' has passed 'detail' too,
    // so the opposite order would never select 'recommend'. 'store' has no tab of its own and
    // counts as 'goods'.
    const section = ['recommend', 'detail'].find(isReached) ?? 'goods'
    // Sets the tab only when it changes, as this runs for every scroll event.
    if (bar.current?.getActiveTab() !== section) bar.current?.setActiveTab(section)
  }
  // Without animation the list doesn't pass through the sections in between, so their tabs don't
  // light up on the way.
  const showSection = (section: string) =>
    list.current?.scrollToOffset({ offset: offsetOf(section), animated: false })

  // Both footer buttons lead here. A guest is sent to sign in, and the sheet stays closed.
  const openBuySheet = (addsToCart: boolean) => {
    if (!user.id) return openSignIn()
    // Set before opening, so that the sheet appears in the mode of the button that was pressed.
    setIsAddCart(addsToCart)
    panel.current?.open()
  }
  const toggleStar = () => {
    const favourite = favouriteOf(shown)
    // Adding a favourite needs its details, so the tap is ignored while `favouriteOf` finds some
    // missing. Removing one works without them. Guests are passed on to `toggleFavourite` in
    // either case.
    if (!user.id || isFavourite || favourite) toggleFavourite(favourite)
  }

  const { shopId, shopName, title, picUrls } = shown
  // In fen. The info block gets yuan: 3000 becomes "30", and an unknown price becomes an empty
  // string.
  const price = priceOf(shown)
  // Neither the item's full record nor the data of the tapped card is available.
  const isUnknown = !loading && !detail && !title
  // The keys must be names from `blocks`, because `offsetOf` looks them up there and
  // `updateSection` reports the same names to the bar.
  const tabs = [
    { id: '1', key: 'goods', title: $t('goods.tabGoods') },
    { id: '2', key: 'detail', title: $t('goods.tabDetail') },
    { id: '3', key: 'recommend', title: $t('goods.tabRecommend') },
  ]

  // Used in one of two places: instead of the whole header when nothing is known about the item,
  // otherwise in the description section until the full record is there.
  const status = (
    <LoadStatus
      loading={loading}
      error={error}
      text={isGone ? $t('text.goodsItemIsExpired') : undefined}
      onRetry={reload}
    />
  )
  // The 'store' wrapper is rendered even without content. `offsetOf` counts one gap for each
  // section, so removing the wrapper would shift the calculated positions of the sections below
  // it.
  const header = (
    <View style={styles.header}>
      <View onLayout={(event) => measure('goods', event)}>
        <GoodsImageBanner
          images={gallerySlides(shown)}
          placeholderImage={shown.placeholderImage}
          skuNum={shown.propertyImageList?.length}
        />
        <GoodsDetailInfo
          data={{
            detailId: itemId,
            title,
            discountPrice: price ? String(division(price, 100)) : '',
            soldCount: shown.soldCount,
            tags: shown.tags,
            properties: shown.properties,
            postMinPrice: 0,
          }}
        />
      </View>
      <View onLayout={(event) => measure('store', event)}>
        {shopId || detail ? (
          <GoodsDetailStoreCard
            detailData={{
              storeInfo: {
                id: String(shopId || 'SHOP_DEFAULT'),
                storeName: shopName || '官方旗舰店',
                description: $t('goods.storeDescription') || '口碑高于同行',
                averageShippingHours: 22,
                customerSatisfaction: 94,
              },
            }}
          />
        ) : null}
        {shopId ? <GoodsDetailStoreCardRecommend shopId={shopId} /> : null}
      </View>
      <View onLayout={(event) => measure('detail', event)} style={styles.section}>
        <Txt role="heading" style={styles.heading}>
          {$t('goods.productDetail')}
        </Txt>
        {detail ? (
          <HtmlRender
            html={detail.description || '<p>暂无商品详情</p>'}
            width={tpx(375)}
            tagsStyles={pictureStyle}
            useWebView={Platform.OS !== 'web'}
            disableAnchorClick
          />
        ) : (
          status
        )}
      </View>
      {suggestions.items.length ? (
        <Txt role="heading" style={styles.heading}>
          {$t('goods.recommendForYou')}
        </Txt>
      ) : null}
    </View>
  )

  // The popups stay mounted, so their refs are ready before the first tap. `BuySheet` gets
  // `detail` instead of `shown` and the load state with it, as it can be opened before the record
  // has arrived. An item that is gone has no footer, so it can't be bought or starred here.
  return (
    <View style={styles.screen}>
      <SuggestedGoods
        ref={list}
        list={suggestions}
        topInset={transStatusBarHeight(top) + whiteBarHeight}
        header={isUnknown ? <View style={{ paddingTop: top + whiteBarHeight }}>{status}</View> : header}
        onEndReachedThreshold={0.8}
        onScroll={({ nativeEvent }) => updateSection(nativeEvent.contentOffset.y)}
      />
      <GoodsDetailTopBar
        ref={bar}
        mode={isScrolled ? 'white' : 'transparent'}
        title={detail?.categoryName || shown.categoryName || title || $t('goods.productDetail')}
        cartCount={count}
        navTabs={tabs}
        showNavTabs={isScrolled}
        onBackPress={() => saveGetback(navigation)}
        onSharePress={() => share.current?.open()}
        onMorePress={() => share.current?.open()}
        onCartPress={() => navigationService.navigate('CartList')}
        onTabPress={showSection}
      />
      {loading ? <Spinner style={[styles.spinner, { top: transStatusBarHeight(top) + tpx(50) }]} /> : null}
      {isGone ? null : (
        <StickyFooter>
          <FooterIcon
            name="store"
            text={$t('goods.storeName')}
            disabled={!shopId}
            onPress={() => openStore(shopId, shopName)}
          />
          <FooterIcon
            name="star"
            nameOn="starFilled"
            text={$t('goods.favorite')}
            isOn={isFavourite}
            onPress={toggleStar}
          />
          <ButtonRow
            narrow
            buttons={[
              { text: $t('goods.addToCart'), onPress: () => openBuySheet(true) },
              { text: $t('goods.buyNow'), isPrimary: true, onPress: () => openBuySheet(false) },
            ]}
          />
        </StickyFooter>
      )}
      <ShareCard ref={share} title={$t('goods.shareProduct')} message={title} url={shareAddress(itemId)} />
      <BuySheet
        ref={panel}
        market={taobao}
        info={detail}
        images={picUrls}
        isAddCart={isAddCart}
        load={{ loading, error, reload }}
        onAdded={() => {
          setIsAddCart(false)
          // Updates the cart count in the top bar after the purchase sheet has added something.
          // Nothing waits for the result.
          void refresh()
        }}
      />
    </View>
  )
}

/**
 * `gap` in `header` is part of the calculation in `offsetOf`, so the two must change together.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  header: { gap: space.s, paddingBottom: space.s },
  section: { alignItems: 'center', backgroundColor: colors.surface },
  heading: { ...type.subtitle, padding: space.l, textAlign: 'center' },
  spinner: { position: 'absolute', right: tpx(60), zIndex: 2 },
})
