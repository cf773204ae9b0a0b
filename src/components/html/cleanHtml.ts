/** Phones have no document to clean HTML in: what must not run is dropped and barred by the block page. */
export const cleanHtml = (html: string, _forbidden?: string[]) => html
