/*
 * Runs the shared item request screen with `xhsMarket`, passing the navigation props through.
 */
import type { ScreenProps } from '@/components/screenMap'

import { ItemRequestScreen } from './ItemRequestScreen'
import { xhsMarket } from './xhsMarket'

export default function CrawlXhsProductWebview(props: ScreenProps) {
  return <ItemRequestScreen market={xhsMarket} {...props} />
}
