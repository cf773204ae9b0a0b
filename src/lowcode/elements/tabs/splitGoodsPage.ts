import type { DesignElement, DesignPage } from '../../pageDesign'

const isGoodsList = ({ type }: DesignElement) => type === 'goodsList'

/** Splits the page of a tab into its first goods list and the elements of other types. */
export const splitGoodsPage = (page?: DesignPage) => ({
  goodsList: page?.elements.find(isGoodsList),
  otherElements: page?.elements.filter((element) => !isGoodsList(element)) ?? [],
})
