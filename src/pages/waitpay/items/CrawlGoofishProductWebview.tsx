/*
 * Runs the shared item request screen with the texts, rules and script of `goofishMarket`.
 */
import type { ScreenProps } from '@/components/screenMap'

import { goofishMarket } from './goofishMarket'
import { ItemRequestScreen } from './ItemRequestScreen'

export default function CrawlGoofishProductWebview(props: ScreenProps) {
  return <ItemRequestScreen market={goofishMarket} {...props} />
}
