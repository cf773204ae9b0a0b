import { $emit } from '@/base/events'

/**
 * Reloads the list of parcels or orders that is on screen, if a write ended only after the member had returned to it.
 * Other lists are reloaded when they are opened.
 */
export const notifyListsChanged = () => $emit('create-collection-order-success')
