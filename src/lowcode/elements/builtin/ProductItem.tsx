/*
 * Shows a shipping service as a card with its name, delivery time and lowest price, and an HTML
 * description below if there is one. Names pass through the translation lookup, while the
 * description is rendered as it comes. The upper row and the description are separate press areas
 * that call the same handler.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { HtmlRender } from '@/components/html/HtmlRender'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t, checkIsLargeLanguage } from '@/i18n/language'
import type { ServiceProduct } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'

export interface ProductItemProps {
  options: ServiceProduct
  /**
   * Called without arguments, so the press event doesn't reach the caller.
   */
  onPress: () => void
}

/** A shipping service with its delivery time and lowest price. */
export function ProductItem({ options, onPress }: ProductItemProps) {
  // A missing `timeScope` is shown as "-". `lowestPrice` is printed as it is, without conversion,
  // so it has to be in the currency of the symbol next to it.
  const { productName, timeScope, lowestPrice, productDesc } = options
  // Without the default, a missing symbol would leave the price with no prefix anyway, but the
  // empty string keeps the type a plain string. The separator after the amount depends on the
  // language: 12 is followed by a space if `checkIsLargeLanguage` is true and by "/" if not.
  const { nowCurrencySymbol = '' } = useCurrency()
  return (
    <View style={styles.card}>
      <Press onPress={() => onPress()} style={styles.row}>
        <View style={styles.left}>
          <Txt numberOfLines={2} style={type.strong}>
            {getTransfersTextByKey(productName)}
          </Txt>
          <View style={styles.tags}>
            <Txt style={styles.tag}>
              {`${$t('calculation.leadTime')}：${timeScope ?? '-'} ${$t('text.days')}`}
            </Txt>
            <Txt style={styles.tag}>{getTransfersTextByKey('时效稳定')}</Txt>
          </View>
        </View>
        <Txt style={styles.price}>
          {nowCurrencySymbol}
          <Txt style={styles.amount}>{lowestPrice}</Txt>
          {checkIsLargeLanguage() ? ' ' : '/'}
          {$t('common.startingFrom')}
        </Txt>
      </Press>
      {productDesc ? (
        // Hidden from screen readers: the description is too long for a label, and the button above does the same.
        <Press frame onPress={() => onPress()} style={styles.description}>
          <HtmlRender html={productDesc} />
        </Press>
      ) : null}
    </View>
  )
}

/**
 * The card shrinks below its fixed width in a narrow container. The left column takes the width
 * that the price leaves, and its tags wrap onto further lines.
 */
const styles = StyleSheet.create({
  card: {
    width: tpx(335),
    maxWidth: '100%',
    marginBottom: tpx(10),
    padding: tpx(10),
    borderRadius: tpx(6),
    backgroundColor: '#f8f8f8',
  },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: space.s },
  left: { flex: 1, minWidth: tpx(50), gap: space.xs },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  tag: {
    ...type.caption,
    paddingHorizontal: space.xs,
    borderRadius: radius.s,
    color: colors.accent,
    backgroundColor: colors.accentSoft,
  },
  price: { ...type.caption, color: colors.price },
  amount: { ...type.subtitle, color: colors.price },
  description: { marginTop: space.s, padding: space.s, borderRadius: tpx(6), backgroundColor: '#fff' },
})
