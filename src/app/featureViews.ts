import { registerFeatureViews } from '@/lowcode/featureViews'

// Views of the features that page designs may place by name: `Name: () => import('@/pages/feature/Name')`.
registerFeatureViews({})
