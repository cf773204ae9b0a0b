import { registerElements } from '@/lowcode/ElementView'

/** Views of the features that page designs may place by name, beside those of `lowcode/elementTable.ts`. */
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
