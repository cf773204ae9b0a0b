/*
 * Builds the in-memory data of the mock server in two stages. First, the seed functions of the
 * features return their parts, which are merged into one object. Then the history functions
 * receive this object as a whole and add records that build on the seeded ones. Routes and
 * controls work on the result and share its type, `Db`.
 */
import { seedAccount } from './features/account'
import { seedAddresses } from './features/addresses'
import { seedAffiliateGoods } from './features/affiliateGoods'
import { addAffiliateIncome, seedAffiliateIncome } from './features/affiliateIncome'
import { addCommission, seedAgent } from './features/agent'
import { seedAlibabaOrders } from './features/alibabaOrders'
import { seedCart } from './features/cart'
import { seedDesigns } from './features/designs'
import { seedFavourites } from './features/favourites'
import { seedFeedback } from './features/feedback'
import { seedFunds } from './features/funds'
import { addGoldHistory, seedGold } from './features/gold'
import { seedGoods } from './features/goods'
import { seedItems } from './features/items'
import { addInvoiceHistory, seedInvoices } from './features/invoices'
import { seedNotices } from './features/notices'
import { seedOffers } from './features/offers'
import { seedOrders } from './features/orders'
import { seedParcels } from './features/parcels'
import { seedPayments } from './features/payments'
import { seedRequests } from './features/requests'
import { seedRefunds } from './features/refunds'
import { seedRoutes } from './features/routes'
import { seedShop } from './features/shop'
import { seedStorage } from './features/storage'
import { seedWarehouses } from './features/warehouses'
import { addOrderHistory } from './seeds/orders'
import { seedPurchases } from './seeds/purchases'

export type { Member } from './features/account'

/**
 * Later parts win: if two seed functions returned the same key, the second would silently replace
 * the data of the first. Keys therefore have to be unique across all features.
 */
const seed = () => ({
  ...seedShop(),
  ...seedAccount(),
  ...seedParcels(),
  ...seedPurchases(),
  ...seedRefunds(),
  ...seedItems(),
  ...seedCart(),
  ...seedAddresses(),
  ...seedRequests(),
  ...seedRoutes(),
  ...seedOffers(),
  ...seedAlibabaOrders(),
  ...seedOrders(),
  ...seedPayments(),
  ...seedFunds(),
  ...seedGold(),
  ...seedAffiliateGoods(),
  ...seedAffiliateIncome(),
  ...seedAgent(),
  ...seedInvoices(),
  ...seedFeedback(),
  ...seedNotices(),
  ...seedGoods(),
  ...seedFavourites(),
  ...seedDesigns(),
  ...seedStorage(),
  ...seedWarehouses(),
})

/**
 * Derived from the seeds, so a key that a seed function adds is known to the routes without a
 * second declaration.
 */
export type Db = ReturnType<typeof seed>

/** Creates the database of the mock server. The dates in it are relative to today. */
export function createDb(): Db {
  const db = seed()
  // Past orders and payments are created by the same functions as new ones, so that all amounts agree.
  addOrderHistory(db)
  // The results of these calls are dropped, so a history function has to change the `db` it is
  // given instead of returning a new one.
  addGoldHistory(db)
  addInvoiceHistory(db)
  addAffiliateIncome(db)
  addCommission(db)
  return db
}
