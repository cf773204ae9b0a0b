import type { DesignElement, DesignPage } from '../../pageDesign'

const isGoodsList = ({ type }: DesignElement) => type === 'goodsList'

/** The first goods list of a tab's page, and all else that stands there. */
export const splitGoodsPage = (page?: DesignPage) => ({
  goodsList: page?.elements.find(isGoodsList),
  otherElements: page?.elements.filter((element) => !isGoodsList(element)) ?? [],
})
