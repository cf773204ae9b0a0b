/*
 * Shows the shared cart screen for the 1688 market, with its own label for the total.
 */
import { $t } from '@/i18n/language'
import CartList, { type CartListProps } from '@/pages/purchase/CartList'

import { alibaba } from './market'

const AlibabaCartList = (props: CartListProps) => (
  <CartList {...props} market={alibaba} totalLabel={$t('alibaba.cart.totalLabel')} />
)
export default AlibabaCartList
