import { registerFeatureViews } from '@/lowcode/featureViews'

// Views of the features that page designs may place by name: `Name: () => import('@/pages/feature/Name')`.
registerFeatureViews({
  QebParcelList: () => import('@/pages/parcels/home/QebParcelList'),
  QebStateList: () => import('@/pages/parcels/home/QebStateList'),
})
