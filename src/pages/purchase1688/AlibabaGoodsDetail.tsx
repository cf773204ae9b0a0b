/*
 * Shows a 1688 offer and lets a signed-in member choose options to put into the cart or to order.
 * `shown` supplies the pictures, title and price even while `offer` is missing, so the parts that
 * need the full record wait for `offer`. The footer buttons and the row with the options go
 * through openBuySheet, which sets the mode and opens the one shared sheet. The page body is the
 * header of the suggestions list, so both scroll together, and the scroll position drives the look
 * of the top bar.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { decode1688GoodsLinkToId, isOnDomain } from '@/base/links'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { ButtonRow } from '@/components/ButtonRow'
import { StickyFooter } from '@/components/StickyFooter'
import { HtmlRender } from '@/components/html/HtmlRender'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from '@/components/warehouse/WarehouseSelectPopup'
import { alibabaDomains } from '@/config/site'
import { $t } from '@/i18n/language'
import { BuySheet } from '@/pages/goods/detail/BuySheet'
import { FooterIcon } from '@/pages/goods/detail/FooterIcon'
import { GoodsDetailTopBar } from '@/pages/goods/detail/GoodsDetailTopBar'
import { GoodsImageBanner } from '@/pages/goods/detail/GoodsImageBanner'
import { gallerySlides, priceOf } from '@/pages/goods/detail/goodsRecord'
import { PropertiesModal } from '@/pages/goods/detail/PropertiesModal'
import { optionGroups, picturesOf } from '@/pages/goods/skuChoice'
import { SuggestedGoods } from '@/pages/goods/SuggestedGoods'
import { useFen } from '@/pages/goods/useFen'
import { useSuggestedGoods } from '@/pages/goods/useSuggestedGoods'
import { rememberWarehouse, useStoredWarehouseCode, type PurchaseWarehouse } from '@/pages/goods/warehouses'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppSelector } from '@/store/hooks'
import { saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'
import { openSignIn } from '@/utils/signInPrompt'

import { alibaba } from './market'
import type { OfferDetail } from './offer'
import { useOffer } from './useOffer'

/** Returns the number of options, such as "3 Colour·2 Size available". */
function optionSummary(offer: OfferDetail): string {
  const groups = optionGroups(offer.skuList, picturesOf(offer))
  // Without groups the result is empty, and the caller leaves out the row instead of showing a
  // lone suffix.
  if (!groups.length) return ''
  const counts = groups.map(({ options, propName }) =>
    $t('alibaba.goodsDetail.attributeOptionCount', { count: options.length, name: propName }),
  )
  return `${counts.join('·')} ${$t('alibaba.goodsDetail.availableSuffix')}`
}

/** Opens links to other offers. Other links in a description are ignored, since they lead out of the app. */
async function openLinkedOffer(url: string) {
  // The domain is checked first, so a link to another site is never decoded. An empty id ends here
  // without navigation.
  const offerId = isOnDomain(url, alibabaDomains) ? await decode1688GoodsLinkToId(url) : ''
  if (offerId) alibaba.openItem(offerId)
}

/**
 * The store screen sends both ids with its offer search and shows the name as its heading, so it
 * needs no request for the seller as such.
 */
const openSeller = ({ sellerOpenId, shopId, shopName }: OfferDetail) =>
  navigationService.navigate('AlibabaStoreDetail', { sellerOpenId, shopId, shopName })

/** An offer on 1688, the wholesale marketplace. The unit price depends on the quantity. */
export default function AlibabaGoodsDetail({ navigation, route }: ScreenProps<'AlibabaGoodsDetail'>) {
  const { itemId } = route.params ?? {}
  const { offer, shown, loading, error, reload } = useOffer(itemId)
  const isSignedIn = useAppSelector((state) => Boolean(state.user.id))
  // The keyword is a translated text, so what is searched for follows the language of the app.
  const suggestions = useSuggestedGoods({ keyword: $t('cart.hotProducts') }, alibaba)
  // True once the list has scrolled further than tpx(400). The top bar then turns from transparent
  // to white.
  const [isScrolled, setIsScrolled] = useState(false)
  // Keeps the mode in which the sheet was last opened. The row with the options passes it on
  // unchanged, so it opens the sheet for ordering at first, but for the cart after "add to cart"
  // was pressed.
  const [isAddCart, setIsAddCart] = useState(false)
  // Both popups stay mounted at the end of the screen and are opened through these handles, not by
  // rendering them on demand.
  const panel = useRef<PopupHandle>(null)
  const attributes = useRef<PopupHandle>(null)

  const openBuySheet = (addsToCart: boolean) => {
    // A guest gets the sign-in prompt instead. Since this returns first, neither the mode nor the
    // sheet changes.
    if (!isSignedIn) return openSignIn()
    // The sheet gets its mode as a prop, so the mode has to be set along with opening. Otherwise
    // "order now" could open the sheet in the cart mode of an earlier press.
    setIsAddCart(addsToCart)
    panel.current?.open()
  }

  // Banner, title and price are drawn from `shown` and appear at once; LoadStatus takes the place
  // of the details until there is an offer. The minimum order is the `from` of the first tier,
  // which relies on the smallest quantity coming first: tiers from 3 and from 100 pieces give 3.
  const header = (
    <View style={styles.header}>
      <GoodsImageBanner images={gallerySlides(shown)} placeholderImage={shown.placeholderImage} />
      <View style={styles.block}>
        <Prices tiers={offer?.tiers ?? []} price={priceOf(shown)} />
        {offer?.tiers.length ? (
          <Txt style={styles.faint}>
            {$t('alibaba.goodsDetail.minOrderLabel', { quantity: offer.tiers[0].from, unit: offer.unit })}
          </Txt>
        ) : null}
        <Txt role="heading" selectable style={type.subtitle}>
          {shown.title}
        </Txt>
      </View>
      {offer ? (
        <>
          <View style={styles.block}>
            <ShippingRow />
            {optionSummary(offer) ? (
              <Row label={$t('alibaba.goodsDetail.specLabel')} onPress={() => openBuySheet(isAddCart)}>
                {optionSummary(offer)}
              </Row>
            ) : null}
            {offer.properties?.length ? (
              <Row
                label={$t('alibaba.goodsDetail.attributeLabel')}
                onPress={() => attributes.current?.open()}
              >
                {offer.properties.map(({ valueName }) => valueName).join(' · ')}
              </Row>
            ) : null}
          </View>
          <View style={styles.description}>
            <Txt role="heading" style={styles.heading}>
              {$t('alibaba.goodsDetail.detailTitle')}
            </Txt>
            {offer.description ? (
              <HtmlRender
                html={offer.description}
                useWebView
                width={790}
                scaleWidth={tpx(355)}
                onClickLink={openLinkedOffer}
              />
            ) : (
              <Txt style={styles.faint}>{$t('alibaba.goodsDetail.noDescription')}</Txt>
            )}
          </View>
        </>
      ) : (
        <LoadStatus loading={loading} error={error} onRetry={reload} />
      )}
      {suggestions.items.length ? (
        <Txt role="heading" style={styles.heading}>
          {$t('goods.recommendForYou')}
        </Txt>
      ) : null}
    </View>
  )

  // The footer needs a loaded offer with a price, so the price of the tapped card alone doesn't
  // bring up the buttons. BuySheet and PropertiesModal are rendered in every state, with no info
  // or an empty list at first, so that their handles exist when a row is pressed.
  return (
    <View style={styles.screen}>
      <SuggestedGoods
        list={suggestions}
        header={header}
        topInset={tpx(44)}
        onScroll={({ nativeEvent }) => setIsScrolled(nativeEvent.contentOffset.y > tpx(400))}
      />
      <GoodsDetailTopBar
        mode={isScrolled ? 'white' : 'transparent'}
        title={shown.title}
        showShare={false}
        showMore={false}
        onBackPress={() => saveGetback(navigation)}
        onCartPress={() => navigationService.navigate('AlibabaCartList')}
      />
      {offer && priceOf(offer) ? (
        <StickyFooter>
          <FooterIcon
            name="store"
            text={$t('alibaba.goodsDetail.allProducts')}
            onPress={() => openSeller(offer)}
          />
          <ButtonRow
            narrow
            buttons={[
              { text: $t('alibaba.goodsDetail.addToPurchaseCart'), onPress: () => openBuySheet(true) },
              {
                text: $t('alibaba.specSelection.orderNow'),
                isPrimary: true,
                onPress: () => openBuySheet(false),
              },
            ]}
          />
        </StickyFooter>
      ) : null}
      <BuySheet
        ref={panel}
        market={alibaba}
        info={offer}
        images={shown.picUrls}
        isAddCart={isAddCart}
        load={{ loading, error, reload }}
      />
      <PropertiesModal
        ref={attributes}
        title={$t('alibaba.goodsDetail.attributeModalTitle')}
        properties={offer?.properties ?? []}
      />
    </View>
  )
}

/** The unit price for each quantity, or the price of the tapped card until the offer has loaded. */
function Prices({ tiers, price }: { tiers: OfferDetail['tiers']; price?: number }) {
  const { money } = useFen()
  // A missing price and a price of 0 both show as dashes, so an offer never looks as if it were
  // free.
  if (!tiers.length) return <Txt style={styles.price}>{price ? money(price) : '--'}</Txt>
  // Tiers from 3 and from 100 pieces give two columns, with the prices above "≥ 3" and "≥ 100".
  // `from` is also the key, so no two tiers may start at the same quantity.
  return (
    <View style={styles.tiers}>
      {tiers.map((tier) => (
        <View key={tier.from}>
          <Txt style={styles.price}>{money(tier.price)}</Txt>
          <Txt style={styles.faint}>{`≥ ${tier.from}`}</Txt>
        </View>
      ))}
    </View>
  )
}

/**
 * Names the warehouse for the delivery and lets the member pick another. The popup hands its list
 * over through onDataLoaded, so it has to be mounted for the row to learn any name. A choice goes
 * to rememberWarehouse, and the row reads the code back through useStoredWarehouseCode instead of
 * keeping a copy.
 */
function ShippingRow() {
  const [warehouses, setWarehouses] = useState<PurchaseWarehouse[]>([])
  const picker = useRef<WarehouseSelectHandle>(null)
  const storedCode = useStoredWarehouseCode()
  // A stored code that matches no entry falls back to the first warehouse. Until the list has
  // arrived, even that is undefined, and the row asks the member to select one.
  const warehouse = warehouses.find(({ warehouseCode }) => warehouseCode === storedCode) ?? warehouses[0]
  // The name can be in either of two spellings of the field. `||` also passes over an empty
  // `warehouseName`, which `??` would keep.
  const name = getTransfersTextByKey(warehouse?.warehouseName || warehouse?.wareHouseName)
  return (
    <>
      <Row label={$t('alibaba.goodsDetail.shippingLabel')} onPress={() => picker.current?.open()}>
        {name ? $t('alibaba.goodsDetail.deliverTo', { name }) : $t('common.formCheck.pleaseSelectWarehouse')}
      </Row>
      <WarehouseSelectPopup
        ref={picker}
        selectedWarehouseCode={warehouse?.warehouseCode}
        onDataLoaded={setWarehouses}
        onSelect={rememberWarehouse}
      />
    </>
  )
}

/**
 * The value has to be a single string, so callers join their lists first. It is cut to one line,
 * which keeps a long list of properties from stretching the row.
 */
const Row = ({ label, children, onPress }: { label: string; children: string; onPress: () => void }) => (
  <Press onPress={onPress} style={styles.row}>
    <Txt style={styles.label}>{label}</Txt>
    <Txt numberOfLines={1} style={styles.value}>
      {children}
    </Txt>
    <Chevron size={12} />
  </Press>
)

/**
 * In `value`, flex 1 with minWidth 0 lets a long text shrink beside the label of fixed width, so
 * that the chevron keeps its place.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  header: { gap: space.s, paddingBottom: space.s },
  block: { gap: space.s, padding: space.l, backgroundColor: colors.surface },
  tiers: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xl, rowGap: space.s },
  price: { ...type.figure, color: colors.price },
  faint: { ...type.caption, color: colors.textFaint },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: tpx(36) },
  label: { ...type.body, width: tpx(72), color: colors.textFaint },
  value: { ...type.body, flex: 1, minWidth: 0 },
  description: { alignItems: 'center', paddingBottom: space.l, backgroundColor: colors.surface },
  heading: { ...type.subtitle, padding: space.l, textAlign: 'center' },
})
