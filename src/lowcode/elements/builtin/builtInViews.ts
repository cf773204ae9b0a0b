/*
 * Table that maps the view names used in designs to loaders. Most entries import a module and pick
 * its named export, while the others ask the feature registry when they are called.
 */
import type { ElementTable } from '../../elementRegistry'
import { featureView } from '../../featureViews'

/**
 * The lookup happens inside the returned function, so a feature can register its view after this
 * table is created.
 */
const fromFeature = (name: string) => async () => {
  const view = (await featureView(name)?.())?.default
  // An unknown name and a module without a default export both end here.
  if (!view) throw new Error('no feature has registered it')
  return view
}

/** The client's own views that a design places by name, each fetched with the first design that does. */
export const builtInViews: ElementTable = {
  ProductTabs: { inside: [], load: () => import('./ProductTabs').then((file) => file.ProductTabs) },
  NoticesBar: { inside: [], load: () => import('../notices/NoticesBar').then((file) => file.NoticesBar) },
  TaobaoBindLink: {
    inside: [],
    load: () => import('@/components/taobao/TaobaoBindLink').then((file) => file.TaobaoBindLink),
  },
  FavoritedCard: { inside: [], load: () => import('./FavoritedCard').then((file) => file.FavoritedCard) },
  PackageStateCard: {
    inside: [],
    load: () => import('./PackageStateCard').then((file) => file.PackageStateCard),
  },
  QebParcelList: { inside: [], load: fromFeature('QebParcelList') },
  QebStateList: { inside: [], load: fromFeature('QebStateList') },
}
