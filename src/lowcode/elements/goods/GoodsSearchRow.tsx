/*
 * Shows a search field that depends on the feed's platform type and passes what the member enters
 * to the search functions of `useGoodsFeed`. The 1688 feed hands text and photos to `searchText`
 * and `searchPhoto`, while other feeds only set the filter. It keeps no search state of its own.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Search } from '@/components/Search'
import { base } from '@/config/theme'
import { $t } from '@/i18n/language'

import { Alibaba1688SearchBar } from './Alibaba1688SearchBar'
import type { GoodsListConfig } from './goodsFeed'
import type { useGoodsFeed } from './useGoodsFeed'

type Searches = Pick<ReturnType<typeof useGoodsFeed>, 'searchText' | 'searchPhoto' | 'setFilter'>

/** The search field above a goods list: text and photo for 1688, text only for the other feeds. */
export function GoodsSearchRow({ config, ...feed }: Searches & { config: GoodsListConfig }) {
  const placeholder = $t('placeholder.searchGoods') || '请输入商品名稱或商品關鍵字'
  // This check comes before `isHaveFilter`, so the 1688 search feed has its bar even if the design
  // doesn't set that field.
  if (config.platformType === '1688SearchGoods') {
    return (
      <Alibaba1688SearchBar
        placeholder={placeholder}
        onTextSearch={feed.searchText}
        onImageSearch={feed.searchPhoto}
        containerStyle={styles.bar}
      />
    )
  }
  // Clearing the field below sets the filter to '', which `useGoodsFeed` treats as no filter.
  if (!config.isHaveFilter) return null
  return (
    <View style={styles.box}>
      <Search
        placeholder={placeholder}
        borderColor="transparent"
        backgroundColor={base.themeInputBg}
        borderRadius={30}
        height={36}
        width={339}
        onConfirm={(text) => feed.setFilter(text.trim())}
        onClear={() => feed.setFilter('')}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  bar: { paddingVertical: tpx(8), paddingHorizontal: tpx(8) },
  box: { paddingVertical: tpx(10), paddingHorizontal: tpx(18), backgroundColor: '#fff' },
})
