import type { BindData, DesignPage } from '../../pageDesign'
import { GoodsListScroll } from '../goods/GoodsListScroll'
import { splitGoodsPage } from './splitGoodsPage'

export interface ListCategoryPageProps {
  pageData?: DesignPage
  bindData?: BindData
  height?: number
  onScrollToTop?: () => void
  scrollEnabled?: boolean
  isPinned?: boolean
}

/** The content of a tab: its goods list. Empty if the list has no `categoryType`. */
export function ListCategoryPage({
  pageData,
  height,
  scrollEnabled = true,
  ...shared
}: ListCategoryPageProps) {
  const { goodsList, otherElements } = splitGoodsPage(pageData)
  if (!goodsList?.config.categoryType) return null
  return (
    <GoodsListScroll
      // `key`: changed settings need a new list, without the former goods.
      key={JSON.stringify(goodsList.config)}
      config={goodsList.config}
      otherElements={otherElements}
      pageData={pageData}
      height={height}
      scrollEnabled={scrollEnabled}
      {...shared}
    />
  )
}
