import { $emit } from '@/base/events'

/**
 * Reloads the visible list of parcels or orders. For changes that may end only after the member has returned to the
 * list.
 */
export const notifyListsChanged = () => $emit('create-collection-order-success')
