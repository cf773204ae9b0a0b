import type { DesignElement } from './pageDesign'

/** The elements of a page by where they are rendered. */
export interface PageSplit {
  header?: DesignElement
  headerBar?: DesignElement
  designHeader?: DesignElement
  stickyHeader?: DesignElement
  lastTabs?: DesignElement
  boxEles: DesignElement[]
  footers: DesignElement[]
}

const single: Record<string, 'header' | 'headerBar' | 'designHeader' | 'stickyHeader'> = {
  searchBar: 'header',
  headerBar: 'headerBar',
  designHeader: 'designHeader',
  stickyHeader: 'stickyHeader',
}

export function splitElementData(elements: DesignElement[]): PageSplit {
  const split: PageSplit = { boxEles: [], footers: [] }
  elements.forEach((element, index) => {
    const { type = '', config } = element
    const isLast = index === elements.length - 1
    if (isLast && type === 'listCategory') split.lastTabs = element
    else if (Object.hasOwn(single, type)) split[single[type]] = element
    // A goods list with a category at the end of a page is only shown in the tabs of another page.
    else if (isLast && type === 'goodsList' && config.selectCategory && config.categoryType) return
    else if (config.isFooter || type === 'bottomTabBar') split.footers.push(element)
    else split.boxEles.push(element)
  })
  return split
}

const initialCount = 4

/** The elements that fill the window. They are rendered first, the others in a deferred render. */
export const initialElements = (split: PageSplit): PageSplit => ({
  ...split,
  boxEles: split.boxEles.slice(0, initialCount),
  lastTabs: undefined,
})
