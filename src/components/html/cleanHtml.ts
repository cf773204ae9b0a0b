/**
 * Native: returns the HTML unchanged, as there is no DOM to clean it with. `blockPage` removes and blocks scripts
 * instead.
 */
export const cleanHtml = (html: string, _forbidden?: string[]) => html
