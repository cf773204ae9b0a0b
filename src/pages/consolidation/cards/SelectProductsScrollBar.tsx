/*
 * Lists the products of a route as cards with lead time and lowest price, of which one can be
 * selected. The selection belongs to the caller: a press reports the id through onSelectProduct,
 * and the card changes once selectProduct comes back with that id. A separate button on each card
 * opens the detail page of the product instead.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { Amount, Id, ServiceProduct } from '@/services/mainApi/types'
import { useCurrency } from '@/utils/currency'
import { navigationService } from '@/utils/navigationService'

interface SelectProductsScrollBarProps {
  /**
   * Compared with the product ids by ===, so it must have the same type as they do: the number 7
   * does not match the string "7".
   */
  selectProduct: Id
  /**
   * A missing list counts as an empty one, and both give the text that no products are available.
   */
  productsOptions?: ServiceProduct[]
  onSelectProduct: (id: Id) => void
}

/** Splits "12.50" into "12" and ".50". */
function splitPrice(price?: Amount): [whole: string, decimals: string] {
  // Undefined, null, an empty string and 0 all become "0". The number 12.5 gives "12" and ".5",
  // since no zeros are added, and 8 gives "8" and an empty string, so no lone point is shown.
  const [whole, ...decimals] = String(price || 0).split('.')
  return [whole, decimals.length ? `.${decimals.join('.')}` : '']
}

/** Selects one of the products of a route. */
export function SelectProductsScrollBar({
  selectProduct,
  productsOptions = [],
  onSelectProduct,
}: SelectProductsScrollBarProps) {
  const { nowCurrencySymbol = '' } = useCurrency()
  // Has to come after useCurrency, because a hook must not be skipped when the list changes
  // between empty and filled.
  if (!productsOptions.length) return <Txt style={styles.none}>No products available</Txt>
  return (
    <View role="radiogroup" style={styles.list}>
      {productsOptions.map(({ id, productName, timeScope, lowestPrice }) => {
        const isSelected = id === selectProduct
        // The price is split so that the whole part can be set in larger type than the symbol and
        // the decimals around it.
        const [whole, decimals] = splitPrice(lowestPrice)
        // The outer and the inner Press report the same id, so the circle and the padding of the
        // card select too. The radio role is on the inner one, which keeps the view button beside
        // the radio and not inside it for screen readers.
        return (
          <Press
            key={id}
            frame
            onPress={() => onSelectProduct(id)}
            style={[styles.card, isSelected && styles.selected]}
          >
            <CheckCircle isSelected={isSelected} color={orange} />
            <Press
              still
              role="radio"
              aria-checked={isSelected}
              onPress={() => onSelectProduct(id)}
              style={styles.facts}
            >
              <Txt numberOfLines={1} style={type.strong}>
                {productName || '-'}
              </Txt>
              <View style={styles.line}>
                <Txt style={styles.time}>
                  {`${$t('common.overallLeadTime')} ${timeScope ?? ''} ${$t('text.days')}`}
                </Txt>
                <Txt style={styles.small}>
                  {nowCurrencySymbol}
                  <Txt style={styles.whole}>{whole}</Txt>
                  {decimals}
                  <Txt style={styles.from}>{` ${$t('common.startingFrom')}`}</Txt>
                </Txt>
              </View>
            </Press>
            <Press
              small
              onPress={() => navigationService.navigate('ServiceProductDetail', { id })}
              style={styles.view}
            >
              <Txt style={styles.viewText}>{$t('actions.view')}</Txt>
            </Press>
          </Press>
        )
      })}
    </View>
  )
}

/**
 * Must stay above the styles, which read it as soon as the module loads. The component above can
 * use it because it reads it later, when it is drawn.
 */
const orange = '#FC6F34'

const styles = StyleSheet.create({
  none: { ...type.body, padding: space.l, textAlign: 'center', color: colors.textFaint },
  list: { gap: space.s, marginHorizontal: space.m, marginTop: space.m },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touchTarget,
    padding: space.m,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.l,
    backgroundColor: colors.field,
  },
  selected: { borderColor: orange, backgroundColor: '#fff5f2' },
  facts: { flex: 1, gap: space.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.s },
  time: type.caption,
  small: { fontSize: tpx(12), lineHeight: tpx(20), color: orange },
  whole: { fontSize: tpx(16), fontWeight: '700', color: orange },
  from: { fontSize: tpx(12), color: colors.textFaint },
  view: {
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.pill,
    backgroundColor: colors.surface,
  },
  viewText: type.caption,
})
