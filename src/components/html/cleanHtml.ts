/** Native has no DOM to clean HTML with: the block page removes and blocks scripts instead. */
export const cleanHtml = (html: string, _forbidden?: string[]) => html
