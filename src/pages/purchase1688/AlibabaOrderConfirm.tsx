/*
 * Shows the shared order confirmation for the 1688 market and passes the screen props on.
 */
import type { ScreenProps } from '@/components/screenMap'
import ConfirmOrder from '@/pages/purchase/ConfirmOrder'

import { alibaba } from './market'

const AlibabaOrderConfirm = (screen: ScreenProps<'AlibabaOrderConfirm'>) => (
  <ConfirmOrder {...screen} market={alibaba} />
)
export default AlibabaOrderConfirm
