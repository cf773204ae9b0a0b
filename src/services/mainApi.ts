import { authOperations } from './mainApi/auth'
import { frontOperations } from './mainApi/front'
import { parcelOperations } from './mainApi/parcels'
import { shippingOperations } from './mainApi/shipping'
import { shopOperations } from './mainApi/shop'

/** The operations of the main back end, by name. They resolve with the reply, a refusal too: test `success`. */
export const mainApi = {
  ...authOperations,
  ...shippingOperations,
  ...parcelOperations,
  ...shopOperations,
  ...frontOperations,
}
