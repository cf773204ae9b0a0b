export type PageEntry = number | '...'

const jump = 5

const range = (from: number, to: number) =>
  Array.from({ length: Math.max(0, to - from + 1) }, (_, index) => from + index)

/** Returns the page numbers of a pagination, with ellipses if there are more than `width`. */
export function pageEntries(pages: number, current: number, width: number): PageEntry[] {
  if (pages <= width) return range(1, Math.max(pages, 1))
  const half = (width + 1) / 2
  if (current <= half) return [...range(1, width - 1), '...', pages]
  if (current + 2 <= pages - half + 1)
    return [1, '...', ...range(current - half + 2, current + half - 2), '...', pages]
  return [1, '...', ...range(Math.min(current - half + 1, pages - width + 1) + 1, pages)]
}

/** Returns the page that an ellipsis leads to: five pages back for the left one, five pages on for the right one. */
export function ellipsisTarget(position: number, pages: number, current: number): number | undefined {
  if (position <= 1) return Math.max(current - jump, 1)
  if (position >= 6) return Math.min(current + jump, pages)
  return undefined
}
