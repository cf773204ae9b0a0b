/*
 * Shows the refunded goods as one row of picture, title and quantity, for both the request form
 * and the refund's details.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { thumbnail } from '@/pages/goods/lines'
import { getTransfersTextByKey } from '@/services/translation'

import type { RefundGoods } from './refundRecords'

/**
 * The title takes the remaining width and is cut after two lines. A missing or zero quantity
 * yields null; with && instead, a 0 would itself be rendered, which React Native doesn't allow
 * outside a text element.
 */
export const RefundedGoods = ({ goods: { title, image, quantity } }: { goods: RefundGoods }) => (
  <View style={styles.row}>
    <Picture source={thumbnail(image, 120)} style={styles.picture} />
    <Txt numberOfLines={2} style={styles.title}>
      {getTransfersTextByKey(title)}
    </Txt>
    {quantity ? <Txt style={styles.quantity}>×{quantity}</Txt> : null}
  </View>
)

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  picture: { width: tpx(56), height: tpx(56), borderRadius: radius.m, backgroundColor: colors.field },
  title: { ...type.body, flex: 1 },
  quantity: { ...type.caption, color: colors.textFaint },
})
