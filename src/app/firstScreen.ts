/** The route with which this start opens. Phones always begin with the tabs. */
export const firstRoute = () => 'MainTabs'
