import { registerElements } from '@/lowcode/ElementView'

/** Elements of the feature folders that page designs can place by name, besides those of `lowcode/elementTable.ts`. */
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
