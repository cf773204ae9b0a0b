/** Replaces the `fetch` adapter of axios: all browsers have `XMLHttpRequest`. */
export const getFetch = () => false
