/** Returns a route parameter as a string. In a URL all parameters are strings, elsewhere ids can be numbers. */
export const routeText = (value: unknown) => String(value ?? '')
