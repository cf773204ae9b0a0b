/** The route that the app opens with. Native: always the tabs. */
export const firstRoute = () => 'MainTabs'
