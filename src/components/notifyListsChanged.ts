import { $emit } from '@/base/events'

/**
 * Lists of parcels and orders load again if the member is looking at one: what was done elsewhere has ended only now.
 * Who comes back to a list later finds it fresh anyway.
 */
export const notifyListsChanged = () => $emit('create-collection-order-success')
