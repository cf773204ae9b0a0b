import type { Feature } from './backend'
import { account } from './features/account'
import { addresses } from './features/addresses'
import { affiliateGoods } from './features/affiliateGoods'
import { affiliateIncome } from './features/affiliateIncome'
import { agent } from './features/agent'
import { alibabaOrders } from './features/alibabaOrders'
import { cart } from './features/cart'
import { designs } from './features/designs'
import { favourites } from './features/favourites'
import { feedback } from './features/feedback'
import { funds } from './features/funds'
import { gold } from './features/gold'
import { goods } from './features/goods'
import { items } from './features/items'
import { invoices } from './features/invoices'
import { mallFigures } from './features/mallFigures'
import { marketplaceItems } from './features/marketplaceItems'
import { marketplaces } from './features/marketplaces'
import { notices } from './features/notices'
import { offers } from './features/offers'
import { orders } from './features/orders'
import { parcels } from './features/parcels'
import { payments } from './features/payments'
import { purchases } from './features/purchases'
import { requests } from './features/requests'
import { refunds } from './features/refunds'
import { routes } from './features/routes'
import { shop } from './features/shop'
import { storage } from './features/storage'
import { taobao } from './features/taobao'
import { warehouses } from './features/warehouses'
import './seeds/replies'

/** Each feature has its routes and its seed data in a file of its own. */
export const features: Feature[] = [
  shop,
  account,
  parcels,
  purchases,
  refunds,
  items,
  cart,
  addresses,
  requests,
  routes,
  orders,
  payments,
  funds,
  gold,
  invoices,
  feedback,
  notices,
  goods,
  offers,
  alibabaOrders,
  favourites,
  mallFigures,
  marketplaceItems,
  affiliateGoods,
  affiliateIncome,
  agent,
  marketplaces,
  taobao,
  designs,
  storage,
  warehouses,
]
