/*
 * Lists the offers of one seller and searches among them. Typing changes only `text`; submitting
 * hands the trimmed words to the list, which passes them to fetchData along with the page.
 * fetchData turns the reply into the rows and the total that the list works with. The name in the
 * heading comes from the route, so it shows before any reply.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { GoodsItem } from '@/components/goods/goodsItem'
import { useList } from '@/components/lists/useList'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { SearchHead } from '@/pages/goods/SearchHead'
import { SuggestedGoods } from '@/pages/goods/SuggestedGoods'
import { mallApi } from '@/services/mallApi'
import { getTransfersTextByKey } from '@/services/translation'
import { saveGetback } from '@/utils/navigation'

/** The offers of a 1688 seller. */
export default function AlibabaStoreDetail({ navigation, route }: ScreenProps<'AlibabaStoreDetail'>) {
  const { sellerOpenId, shopId, shopName } = route.params ?? {}
  const [text, setText] = useState('')
  const list = useList<GoodsItem>({
    pageSize: 20,
    initialParams: { keyword: '' },
    // The page number is sent under two names with the same value. The seller id is sent as text,
    // but undefined is kept, since String would turn it into the word "undefined".
    fetchData: async ({ pageNum, pageSize, keyword }) => {
      const reply = await mallApi.productSearchQuerySellerOfferList({
        param: {
          beginPage: pageNum,
          pageNo: pageNum,
          country: 'en',
          pageSize,
          sellerOpenId: sellerOpenId === undefined ? undefined : String(sellerOpenId),
          shopId,
          keyword,
        },
      })
      const { success, data } = reply
      // The whole reply is returned as the error, so a failed request isn't mistaken for a seller
      // without offers.
      if (!success) return { error: reply }
      // Copies the price and the sales to the field names of GoodsItem. With `??`, a missing value
      // becomes an empty string while 0 is kept.
      const rows = (data?.dataList ?? []).map((row) => ({
        ...row,
        price: row.couponPrice ?? '',
        sales: row.monthSales ?? '',
      }))
      return { data: { list: rows, total: data?.totalRecord ?? 0 } }
    },
  })

  return (
    <View style={styles.screen}>
      <SearchHead
        text={text}
        onText={setText}
        // Further pages of results use the words of this search, even if the text field has changed since.
        onSubmit={() => void list.getList({ keyword: text.trim() }, true)}
        onBack={() => saveGetback(navigation)}
        placeholder={$t('alibaba.storeDetail.searchPlaceholder')}
      />
      <SuggestedGoods
        list={list}
        empty={undefined}
        header={
          <View style={styles.name}>
            <Txt role="heading" numberOfLines={2} style={type.subtitle}>
              {getTransfersTextByKey(shopName)}
            </Txt>
          </View>
        }
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  name: { padding: space.l },
})
