import type { BindData, DesignElement, DesignPage } from '../../pageDesign'
import { GoodsListScroll } from '../goods/GoodsListScroll'

export interface ListCategoryPageProps {
  pageData?: DesignPage
  bindData?: BindData
  height?: number
  onScrollToTop?: () => void
  scrollEnabled?: boolean
}

const isGoodsList = ({ type }: DesignElement) => type === 'goodsList'

/** The first goods list of a tab's page, and all else that stands there. */
export const splitGoodsPage = (page?: DesignPage) => ({
  goodsList: page?.elements.find(isGoodsList),
  otherElements: page?.elements.filter((element) => !isGoodsList(element)) ?? [],
})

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
      config={goodsList.config}
      otherElements={otherElements}
      pageData={pageData}
      height={height}
      scrollEnabled={scrollEnabled}
      {...shared}
    />
  )
}
