import type { ScreenProps } from '@/components/screenMap'
import { marketplaces } from '@/config/site'

import { OrderImportScreen, type OrderSource } from './OrderImportScreen'
import { buyerRules } from './rules/buyer'
import { loadParcels, buyerOrders } from './scripts/buyerOrders'

const { site, domains, ...gateway } = marketplaces.w1688
const source: OrderSource = {
  rules: buyerRules(),
  platform: 4,
  titleKey: 'w1688.orderImport.title',
  ordersKey: 'w1688.orders',
  listUrl: `${site}/page/buyerOrderList.html`,
  domains,
  script: buyerOrders(gateway),
}

/** Imports 1688 orders as parcel forecasts, one per parcel. */
export default function W1688OrderWebviewScreen({ navigation }: ScreenProps) {
  return (
    <OrderImportScreen
      navigation={navigation}
      {...source}
      loadDetail={(key, page) => page?.injectJavaScript(loadParcels(key))}
    />
  )
}
