/*
 * Loads one item by the route's parameters and hands it to the banner, facts, pictures and footer.
 * `useRebatedGoods` supplies the item, the favourite state and the actions, which go down as
 * props. Until there is an item, a plain screen with a header shows loading, or an empty state
 * with a retry if there was an error. Sign-in and the `hidden` flag decide what the coupon and the
 * buy button do.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { hasToken } from '@/base/session'
import { BottomInset } from '@/components/BottomInset'
import { Empty } from '@/components/Empty'
import { LoadStatus } from '@/components/LoadStatus'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space } from '@/components/style'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { useAppSelector } from '@/store/hooks'
import { isH5ToDownloadApp, saveGetback } from '@/utils/navigation'
import { openSignIn } from '@/utils/signInPrompt'

import { GoodsBanner } from './GoodsBanner'
import { GoodsFacts } from './GoodsFacts'
import { GoodsFooter } from './GoodsFooter'
import { GoodsPictures } from './GoodsPictures'
import { picturesOf } from './rebatedGoods'
import { useRebatedGoods } from './useRebatedGoods'

/** Details of an affiliate item, with buttons to share and buy it. */
export default function GoodsDetail({ navigation, route }: ScreenProps<'TbDistributionGoodsDetail'>) {
  // `itemId` falls back to `id` when it is undefined: { id: 'a' } loads 'a', while { id: 'a',
  // itemId: 'b' } loads 'b'. A route without parameters leaves both undefined.
  const { id, itemId = id, type } = route.params ?? {}
  const { goods, isFavourite, loading, error, reload, copyShareText, toggleFavourite } = useRebatedGoods(
    itemId,
    type,
  )
  const { top } = useSafeAreaInsets()
  // When set, the footer gets no `onBuy` and so draws no buy button, and a press on the coupon
  // copies the share text without the sign-in check in `buy`.
  const isInReview = useAppSelector((state) => state.app.hidden)

  // Must stay below the hooks, which have to run in the same order on each render. `goods` is
  // tested before `loading`, so an item at hand is shown even while `loading` is true.
  if (!goods) {
    return (
      <View style={styles.screen}>
        <ScreenHeader />
        {loading ? (
          <LoadStatus loading />
        ) : (
          <ScrollView>
            <Empty tipText={$t('goods.noGoodsInfo')} iconType="goods" />
            {error ? <LoadStatus onRetry={reload} /> : null}
          </ScrollView>
        )}
      </View>
    )
  }

  // Computed here for both the banner and the list further down, so that they show the same images
  // in the same order.
  const pictures = picturesOf(goods)
  // Native: buying copies the share text, which also leads to the coupon. Web: members are asked to download the app.
  const buy = () => (hasToken() ? isH5ToDownloadApp(copyShareText) : openSignIn())
  // The back button comes after the scroll view and is positioned absolutely, so it floats over
  // the banner and does not scroll away; its `top` adds a small margin to the status bar's height.
  return (
    <View style={styles.screen}>
      <ScrollView contentContainerStyle={styles.content}>
        <GoodsBanner pictures={pictures} />
        <GoodsFacts goods={goods} onCoupon={isInReview ? copyShareText : buy} />
        <GoodsPictures goods={goods} pictures={pictures} />
        <BottomInset />
      </ScrollView>
      <Press
        label={$t('actions.back')}
        onPress={() => saveGetback(navigation)}
        style={[styles.back, { top: transStatusBarHeight(top) + tpx(4) }]}
      >
        <Picture source={loadImage('back')} tint={colors.text} fit="contain" style={styles.backIcon} />
      </Press>
      <GoodsFooter
        goods={goods}
        isFavourite={isFavourite}
        onToggleFavourite={toggleFavourite}
        onShare={copyShareText}
        onBuy={isInReview ? undefined : buy}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, paddingBottom: space.xl },
  back: {
    position: 'absolute',
    left: space.s,
    width: tpx(36),
    height: tpx(36),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: 'rgba(255, 255, 255, 0.7)',
  },
  backIcon: { width: tpx(22), height: tpx(22) },
})
