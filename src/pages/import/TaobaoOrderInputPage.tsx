import type { ScreenProps } from '@/components/screenMap'
import { marketplaces } from '@/config/site'
import { $t } from '@/i18n/language'

import { OrderImportScreen, type OrderSource } from './OrderImportScreen'
import { buyerRules } from './rules/buyer'
import { buyerOrders } from './scripts/buyerOrders'

const { orderPage, orderListApi, domains } = marketplaces.taobao
const source: OrderSource = {
  rules: buyerRules({
    asksForDetail: false,
    isStrict: true,
    unnamedLine: () => $t('taobao.orderImport.unknownProduct'),
  }),
  platform: 1,
  titleKey: 'taobao.orderImport.title',
  ordersKey: 'taobao.orders',
  page: orderPage,
  domains,
  script: buyerOrders(orderListApi),
  mayStayUnread: true,
}

/** Taobao orders become parcel forecasts. */
export default function TaobaoOrderInputPage({ navigation }: ScreenProps) {
  return <OrderImportScreen navigation={navigation} {...source} />
}
