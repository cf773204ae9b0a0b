/*
 * Shows two lists of one store's goods, sorted by sales and by price, as tabs above a pager.
 * `index` ties them together: a tab press and the pager both set it. Each list has its own
 * `useStoreGoods` call, which turns the rows of the reply into cards, and `StoreGoods` draws its
 * loading, empty or filled state.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { GoodsItem } from '@/components/goods/goodsItem'
import { LoadStatus } from '@/components/LoadStatus'
import { colors, space, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { useLoad, type Loaded } from '@/components/useLoad'
import { Pager } from '@/components/visual/Pager'
import { $t } from '@/i18n/language'
import type { Id } from '@/services/mainApi/types'
import { mallApi } from '@/services/mallApi'
import type { TbGlobalGoodsItem } from '@/services/mallApi/types'

import { MallGoodsMinColItem } from './MallGoodsMinColItem'

/**
 * Serves as the page size of the request, as the limit of drawn cards, and as the assumed count
 * while a list has no data.
 */
const maxGoods = 6
const perRow = 3
const rowHeight = tpx(180)

/**
 * The order matters, because `pages` below takes its lists by position and `index` points into
 * both arrays.
 */
const tabs = [
  { value: 'recommend', key: 'goods.storeRecommendation', sort: 'SALE_QTY_DESC' },
  { value: 'discount', key: 'goods.storeDiscount', sort: 'PRICE_ASC' },
] as const

const toCard = (row: TbGlobalGoodsItem): GoodsItem => {
  // `||` passes over empty strings and 0 as well as missing values. In the same way, a row with an
  // empty `price` and a `couponPrice` of 12 costs 12 below, and one with neither costs '0'.
  const id = row.itemId || row.id
  return {
    id,
    itemId: id,
    image: row.image || row.pictUrl || row.mainImageUrl,
    title: row.title || row.shortTitle,
    price: row.price || row.couponPrice || '0',
    sales: row.sales || row.inventory || '0',
    // For the item's screen, which shows the store's name before the full record has loaded.
    shopId: row.shopId,
    shopName: row.shopName,
  }
}

function useStoreGoods(shopId: Id | undefined, sort: (typeof tabs)[number]['sort']) {
  return useLoad(async () => {
    const reply = await mallApi.globalTbGoodsItemList({
      shopId: Number(shopId),
      pageNo: 1,
      sort,
      pageSize: maxGoods,
    })
    // The response to a failed search is an empty page without `success`.
    return { ...reply, success: Boolean(reply.success), data: (reply.data?.dataList ?? []).map(toCard) }
  }, [shopId, sort])
}

/** More goods of the store: bestsellers, and the cheapest ones. */
export function GoodsDetailStoreCardRecommend({ shopId }: { shopId: Id }) {
  const [index, setIndex] = useState(0)
  // Both hooks run on every render, whichever tab is current, since React needs the same hook
  // calls each time. A further tab needs its own call here.
  const pages = [useStoreGoods(shopId, tabs[0].sort), useStoreGoods(shopId, tabs[1].sort)]
  // The longer list decides the height. With 4 and 2 goods, the rows are 2 and 1, so the pager
  // gets two rows and one gap. A list without data counts as two rows, and if both are empty, the
  // result is 0 and the pager shrinks to the height of a message.
  const rows = Math.max(...pages.map(({ data }) => Math.ceil((data?.length ?? maxGoods) / perRow)))
  return (
    <View style={styles.block}>
      <BarTab
        type="line"
        scrollable={false}
        options={tabs.map(({ value, key }) => ({ value, label: $t(key) }))}
        current={tabs[index].value}
        onCurrentChange={(value) => setIndex(tabs.findIndex((tab) => tab.value === value))}
        activeColor={colors.text}
        defaultColor={colors.textSoft}
        lineUnderlineColor={colors.accent}
        lineUnderlineHeight={3}
        barItemTextStyle={(isCurrent) => (isCurrent ? type.subtitle : type.body)}
      />
      <Pager
        items={pages}
        index={index}
        onIndexChange={setIndex}
        style={{ height: rows ? rows * rowHeight + (rows - 1) * space.s : tpx(70) }}
        renderItem={(page, tabIndex) => <StoreGoods page={page} type={$t(tabs[tabIndex].key)} />}
      />
    </View>
  )
}

function StoreGoods({ page, type: kind }: { page: Loaded<GoodsItem[]>; type: string }) {
  const { data, loading, error, reload } = page
  // Comes before the length check because missing data means there is no result yet, whereas an
  // empty array is a finished search without goods.
  if (!data) return <LoadStatus loading={loading} error={error} onRetry={reload} />
  if (!data.length) return <Txt style={styles.none}>{$t('goods.noProductsAvailable', { type: kind })}</Txt>
  return (
    <View style={styles.grid}>
      {data.slice(0, maxGoods).map((item, index) => (
        <MallGoodsMinColItem key={index} itemData={item} />
      ))}
    </View>
  )
}

/**
 * The `rowGap` of the grid is the same `space.s` that the pager's height adds between rows, so the
 * two have to change together.
 */
const styles = StyleSheet.create({
  block: {
    gap: space.m,
    paddingHorizontal: tpx(15),
    paddingBottom: space.l,
    backgroundColor: colors.surface,
  },
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: tpx(6), rowGap: space.s },
  none: { ...type.body, paddingVertical: space.xl, textAlign: 'center', color: colors.textFaint },
})
