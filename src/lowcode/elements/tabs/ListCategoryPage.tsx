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

/** The page of a tab; one without goods of a category stays empty. */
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
      // Other goods are another list: nothing of the former one may stay in sight.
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
