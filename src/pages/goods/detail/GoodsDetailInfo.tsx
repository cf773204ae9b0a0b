/*
 * Lays out the text block of a goods screen from one `GoodsInfoData` object, with fallbacks where
 * values are missing. The category is not part of that object: it arrives through an event named
 * after `detailId`, is kept in state, and serves only as the text of a chip when the item has no
 * tags. The price passes through the currency helper, whereas the shipping fee is printed in yuan.
 * Two modals are mounted at the end of the block, and the properties row and the guarantee line
 * open them through refs.
 */
import { useEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Amount } from '@/base/decimal'
import { $on } from '@/base/events'
import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import type { GoodsProperty } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrencyRate } from '@/utils/currency'
import { openNaiveOrUmp } from '@/utils/navigation'

import { PropertiesModal } from './PropertiesModal'
import { ServiceGuaranteeModal } from './ServiceGuaranteeModal'

export interface GoodsInfoData {
  /**
   * Part of the event name, so a sender has to use the same id for its category to arrive here. An
   * undefined id gives `setCategoryData-undefined`, a name shared by all items without an id.
   */
  detailId?: Id
  title?: string
  /** In yuan. Empty string if unknown. */
  discountPrice: string
  /**
   * Zero, missing and non-numeric values all make `Number(soldCount)` falsy, and the on-sale text
   * then takes the place of the count.
   */
  soldCount?: Amount
  tags?: string[]
  /**
   * An empty or missing list removes the whole row, and with it the press that opens the
   * properties sheet.
   */
  properties?: GoodsProperty[]
  /** Shipping fee from the seller to the warehouse, in yuan. */
  postMinPrice: number
}

/** Name of the event that sends an item's category to its `GoodsDetailInfo`. */
export const categoryEvent = (detailId: Id | undefined) => `setCategoryData-${detailId}` as const

/**
 * Limits the row in the block but not the sheet: of 12 properties, the row shows the first 8 and
 * `PropertiesModal` gets all 12.
 */
const maxProperties = 8

/** Price, title, properties, shipping and service guarantees of an item. */
export function GoodsDetailInfo({ data }: { data: GoodsInfoData }) {
  const { detailId, title, discountPrice, soldCount, tags = [], properties = [], postMinPrice } = data
  // The symbol and the converted number come from the same hook and are printed as a pair. An
  // empty `discountPrice` skips both and shows `--`.
  const { getCurrencySymbol, convertAmount } = useCurrencyRate()
  const [category, setCategory] = useState<{ categoryPath?: string }>()
  const propertySheet = useRef<PopupHandle>(null)
  const promises = useRef<PopupHandle>(null)
  // The value that `$on` returns becomes the cleanup of the effect, so it has to be the function
  // that unsubscribes. With `detailId` as the dependency, a new item drops the old subscription
  // and listens under its own name.
  useEffect(() => $on(categoryEvent(detailId), setCategory), [detailId])

  // The chips come from the tags as given, else from the translated category, else from the
  // on-sale text. Two tags give two chips and the category is ignored; without tags there is
  // exactly one chip. `||` also moves on to the on-sale text when the translation is an empty
  // string.
  const chips = tags.length ? tags : [getTransfersTextByKey(category?.categoryPath) || $t('goods.onSale')]
  // A `postMinPrice` of 0 reads as free shipping because it is tested for truthiness, while 6
  // gives `￥6`. The `trim()` matters when the warehouse text is empty, since the sentence would
  // then begin with a space. Chips and properties use their index as key, so two with the same
  // text do not clash.
  return (
    <View style={styles.block}>
      <View style={styles.priceRow}>
        <Txt style={styles.label}>{$t('goods.limitedTimePrice')}</Txt>
        <Txt style={styles.price}>
          {discountPrice ? `${getCurrencySymbol()} ${convertAmount(discountPrice)}` : '--'}
        </Txt>
        <Txt style={styles.ending}>{$t('goods.aboutToRestore')}</Txt>
        <Txt style={styles.sold}>
          {Number(soldCount) ? `${$t('text.sales')} ${soldCount}` : $t('goods.onSale')}
        </Txt>
      </View>
      <Txt style={styles.offer}>{`${$t('goods.alreadyEnjoyed')}: ${$t('goods.limitedDiscount')}`}</Txt>
      {title ? (
        <Txt role="heading" selectable style={type.subtitle}>
          {title}
        </Txt>
      ) : (
        <View style={styles.noTitle} />
      )}
      <View style={styles.chips}>
        {chips.map((chip, index) => (
          <Txt key={index} style={styles.chip}>
            {chip}
          </Txt>
        ))}
      </View>

      {properties.length ? (
        <Press onPress={() => propertySheet.current?.open()} style={styles.properties}>
          <Picture
            source={loadImage('orderIcon')}
            label={$t('goods.productDetailedInfo')}
            fit="contain"
            style={styles.icon}
          />
          <View style={styles.propertyRow}>
            {properties.slice(0, maxProperties).map(({ propName, valueName }, index) => (
              <View key={index} style={[styles.property, index > 0 && styles.divided]}>
                <Txt numberOfLines={1} style={type.caption}>
                  {valueName}
                </Txt>
                <Txt numberOfLines={1} style={styles.faint}>
                  {propName}
                </Txt>
              </View>
            ))}
          </View>
          <Chevron size={12} />
        </Press>
      ) : null}

      <View style={styles.section}>
        <View style={styles.line}>
          <Picture source={loadImage('truck')} fit="contain" style={styles.icon} />
          <Txt style={styles.good}>{$t('goods.expectTomorrowShip')}</Txt>
          <Txt style={styles.words}>{$t('goods.promise48Hours')}</Txt>
        </View>
        <View style={[styles.line, styles.indented]}>
          <Txt style={styles.words}>
            {`${$t('goods.toChinaWarehouse')} ${postMinPrice ? `￥${postMinPrice}` : $t('goods.freeShipping')}${$t('goods.toYourAddress')}`.trim()}
          </Txt>
          <Txt style={styles.faint}>|</Txt>
          <Press
            small
            role="link"
            onPress={() => openNaiveOrUmp({ value: '/pages/collectiveTransport/ShippingQuotes' })}
          >
            <Txt style={styles.link}>{$t('goods.internationalShippingEstimate')}</Txt>
          </Press>
        </View>
      </View>

      <Press onPress={() => promises.current?.open()} style={[styles.section, styles.line]}>
        <Picture source={loadImage('safe')} fit="contain" style={styles.icon} />
        <Txt style={styles.good}>{$t('goods.servicePromise')}</Txt>
        <Txt style={styles.faint}>|</Txt>
        <Txt numberOfLines={1} style={styles.promises}>
          {['procurementEffectiveness', 'fastRefund', 'disclaimer']
            .map((promise) => $t(`goods.${promise}`))
            .join(' · ')}
        </Txt>
        <Chevron size={12} />
      </Press>

      <PropertiesModal ref={propertySheet} properties={properties} />
      <ServiceGuaranteeModal ref={promises} />
    </View>
  )
}

/**
 * Text styles spread `type` first so that the keys after it win. A property can be up to tpx(110)
 * wide, so eight of them may exceed the row; `propertyRow` cuts off what does not fit and leaves
 * the chevron in place.
 */
const styles = StyleSheet.create({
  block: { gap: space.s, padding: space.l, backgroundColor: colors.surface },
  priceRow: { flexDirection: 'row', alignItems: 'baseline', flexWrap: 'wrap', gap: space.s },
  label: { ...type.caption, color: colors.price },
  price: { ...type.figure, color: colors.price },
  ending: {
    ...type.caption,
    paddingHorizontal: space.s,
    overflow: 'hidden',
    borderRadius: radius.s,
    color: '#fff',
    backgroundColor: colors.price,
  },
  sold: { ...type.caption, marginLeft: 'auto', color: colors.textFaint },
  offer: { ...type.caption, color: colors.price },
  noTitle: { width: '70%', height: tpx(22), borderRadius: radius.s, backgroundColor: colors.field },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  chip: {
    ...type.caption,
    paddingHorizontal: space.s,
    overflow: 'hidden',
    borderRadius: radius.s,
    color: colors.textSoft,
    backgroundColor: colors.field,
  },
  properties: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.page,
  },
  propertyRow: { flex: 1, flexDirection: 'row', overflow: 'hidden' },
  property: { maxWidth: tpx(110), paddingHorizontal: space.m, alignItems: 'center' },
  divided: { borderLeftWidth: StyleSheet.hairlineWidth, borderColor: colors.line },
  section: {
    gap: space.s,
    paddingTop: space.m,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: colors.line,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  indented: { flexWrap: 'wrap', paddingLeft: tpx(28) },
  icon: { width: tpx(20), height: tpx(20) },
  good: { ...type.body, color: colors.success },
  words: { ...type.body, color: colors.textSoft },
  promises: { ...type.body, flex: 1, color: colors.textSoft },
  faint: { ...type.caption, color: colors.textFaint },
  link: { ...type.body, color: colors.textSoft, textDecorationLine: 'underline' },
})
