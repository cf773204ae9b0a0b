import { seedAccount } from './features/account'
import { seedAddresses } from './features/addresses'
import { seedDesigns } from './features/designs'
import { seedFunds } from './features/funds'
import { seedGoods } from './features/goods'
import { seedOrders } from './features/orders'
import { seedParcels } from './features/parcels'
import { seedPayments } from './features/payments'
import { seedRoutes } from './features/routes'
import { seedShop } from './features/shop'
import { seedStorage } from './features/storage'
import { seedWarehouses } from './features/warehouses'

export type { Member } from './features/account'

/** Everything that the stand-in remembers. Dates of the seed are relative to now. */
export const createDb = () => ({
  ...seedShop(),
  ...seedAccount(),
  ...seedParcels(),
  ...seedAddresses(),
  ...seedRoutes(),
  ...seedOrders(),
  ...seedPayments(),
  ...seedFunds(),
  ...seedGoods(),
  ...seedDesigns(),
  ...seedStorage(),
  ...seedWarehouses(),
})

export type Db = ReturnType<typeof createDb>
