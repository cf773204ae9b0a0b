import { registerElements } from '@/lowcode/ElementView'

/**
 * Registers elements of the feature folders, which page designs can use by name. Other elements are in
 * `lowcode/elementTable.ts`.
 */
registerElements({
  QebParcelList: {
    inside: ['byName'],
    load: () => import('@/pages/parcels/home/QebParcelList').then((file) => file.default),
  },
  QebStateList: {
    inside: ['byName'],
    load: () => import('@/pages/parcels/home/QebStateList').then((file) => file.default),
  },
})
