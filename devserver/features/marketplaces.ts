import type { Feature } from '../backend'
import { advertisement } from '../marketPage'

/** Order pages of marketplaces, small: they ask for their orders and show them as the real ones do. */
export const marketplaces: Feature = {
  files: {
    'GET /market/advertisement': advertisement,
  },
}
