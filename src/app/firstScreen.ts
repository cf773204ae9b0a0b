/** Returns the route that the app opens with. On native, these are always the main tabs. */
export const firstRoute = () => 'MainTabs'
