/** Every browser has what the page sends its requests with. */
export const getFetch = () => false
