/*
 * Supplies PDD's rules, addresses and page script to the shared import screen, which does all the
 * work.
 */
import type { ScreenProps } from '@/components/screenMap'
import { marketplaces } from '@/config/site'

import { OrderImportScreen, type OrderSource } from './OrderImportScreen'
import { pddRules } from './rules/pdd'
import { pddOrders, pddOrdersPage } from './scripts/pddOrders'

const { site, domains } = marketplaces.pdd
/**
 * `query` is kept apart from `listUrl` because the shared screen takes any URL that starts with
 * `listUrl` as the order list, whatever its parameters are.
 */
const source: OrderSource = {
  rules: pddRules,
  platform: 3,
  titleKey: 'pdd.orderImport.title',
  ordersKey: 'pdd.orders',
  listUrl: pddOrdersPage(site),
  query: '?type=3&comment_tab=1&order_index=1',
  domains,
  script: pddOrders(site),
}

/** Imports PDD orders as parcel forecasts. */
export default function PddOrderWebviewScreen({ navigation }: ScreenProps) {
  return <OrderImportScreen navigation={navigation} {...source} />
}
