import { authOperations } from './mainApi/auth'
import { frontOperations } from './mainApi/front'
import { parcelOperations } from './mainApi/parcels'
import { shippingOperations } from './mainApi/shipping'
import { shopOperations } from './mainApi/shop'

/** The requests to the main back end. Error responses resolve, too: check `success`. */
export const mainApi = {
  ...authOperations,
  ...shippingOperations,
  ...parcelOperations,
  ...shopOperations,
  ...frontOperations,
}
