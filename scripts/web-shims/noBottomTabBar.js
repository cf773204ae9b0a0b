/**
 * Throws on render, while the height stays readable as zero.
 */
export function BottomTabBar() {
  throw new Error('All navigators need a `tabBar` of their own: see `webReplacements` in metro.config.js')
}
export const getTabBarHeight = () => 0
