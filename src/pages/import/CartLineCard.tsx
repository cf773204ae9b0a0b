import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, radius, space, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { taobao } from '@/pages/goods/market'
import { useFen } from '@/pages/goods/useFen'

import type { TaobaoCartLine } from './rules/taobaoCart'

interface CartLineCardProps {
  line: TaobaoCartLine
  /** Whether to show the shop's name above this line. */
  hasShop: boolean
  isSelected: boolean
  /** Whether the line is in the app's cart already. */
  isImported: boolean
  onToggle: () => void
}

/** A line of the member's Taobao cart, with a checkbox to import it. */
export function CartLineCard({ line, hasShop, isSelected, isImported, onToggle }: CartLineCardProps) {
  const { money } = useFen()
  const { itemId, title, image, specsInfo, price, quantity, shopNick } = line.item
  const open = () => taobao.openItem(itemId)
  return (
    <View style={styles.row}>
      {hasShop ? (
        <Txt numberOfLines={1} role="heading" style={styles.shop}>
          {shopNick}
        </Txt>
      ) : null}
      <Card style={styles.card}>
        <Press
          small
          role="checkbox"
          aria-checked={isSelected}
          label={`${title} ${specsInfo}`.trim()}
          disabled={line.isGone || isImported}
          onPress={onToggle}
        >
          <CheckCircle isSelected={isSelected} />
        </Press>
        <Press onPress={open} style={styles.goods}>
          <Picture source={image || loadImage('emptyDefault')} style={styles.picture} />
          <View style={styles.facts}>
            <Txt numberOfLines={2} style={type.body}>
              {title}
            </Txt>
            {specsInfo ? (
              <Txt numberOfLines={1} style={styles.spec}>
                {specsInfo}
              </Txt>
            ) : null}
            <View style={styles.amounts}>
              <Txt style={styles.price}>{price === undefined ? '-' : money(price)}</Txt>
              <Txt style={styles.spec}>{`× ${quantity}`}</Txt>
            </View>
            {line.isGone ? <Txt style={styles.gone}>{$t('messages.goodsItemIsExpired')}</Txt> : null}
            {isImported ? <Txt style={styles.imported}>{$t('taobao.importSuccess')}</Txt> : null}
          </View>
        </Press>
      </Card>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { paddingHorizontal: space.m, paddingBottom: space.m },
  shop: { ...type.strong, paddingHorizontal: space.xs, paddingBottom: space.s },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.m },
  goods: { flex: 1, flexDirection: 'row', gap: space.m },
  picture: { width: tpx(72), height: tpx(72), borderRadius: radius.s, backgroundColor: colors.field },
  facts: { flex: 1, gap: space.xs },
  spec: { ...type.caption, color: colors.textFaint },
  amounts: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  price: { ...type.strong, color: colors.price },
  gone: { ...type.caption, color: colors.warning },
  imported: { ...type.caption, color: colors.success },
})
