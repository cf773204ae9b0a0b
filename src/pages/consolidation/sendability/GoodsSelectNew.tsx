/*
 * Searches a shop catalog for goods like those the member named, and looks up shipping routes for
 * the one that is picked. The list loads page by page with a search term that changes only when a
 * search is started. Each goods item runs its own route lookup: findRoutes stores the routes, and
 * only then does the result screen open to read them. When the lookup fails, a request error is
 * reported as such, while any other error leads to an alert that offers to contact customer
 * service.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { Spinner } from '@/components/Spinner'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { loadImage } from '@/config/images'
import { $t, currentLanguage } from '@/i18n/language'
import { RequestError } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import { showError } from '@/utils/errors'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { findRoutes, type GoodsRow } from './inquiry'

/** "Can I send this?", step 2: the member selects similar goods, whose category decides which routes are available. */
export default function GoodsSelectNew({ route }: ScreenProps<'GoodsSelectNew'>) {
  const { siteNameKeyword = '', siteNameLabel, keyword = '' } = route.params ?? {}
  // Follows the input field, starting with the keyword from the previous step. The ref below
  // starts with the same keyword, so the first list matches what the field shows.
  const [text, setText] = useState(keyword)
  // Search term of the current list. Further pages use it even while the member types another one.
  const searchTerm = useRef(keyword)

  const list = useList<GoodsRow>({
    pageSize: 20,
    // A reply without data is returned as an error for the list to handle. A reply with data but
    // no resultList counts as an empty page, and the total is converted because it may come as
    // text.
    fetchData: async ({ pageNum, pageSize }) => {
      const reply = await mallApi.getTbItemList({ keyWord: searchTerm.current, page: pageNum, pageSize })
      if (!reply?.data) return { error: reply }
      const { resultList = [], totalResults = 0 } = reply.data
      return { data: { list: resultList as GoodsRow[], total: Number(totalResults) } }
    },
  })
  // The term is set before the list is requested, because fetchData reads it from the ref. A state
  // variable would not do here, as its new value is only visible after the next render.
  const search = () => {
    searchTerm.current = text
    // Starts a new list: the current one, even if it is empty, belongs to the former search term.
    list.getList({}, true)
  }

  // The row index is part of the key, so goods that turn up twice in the results still get
  // distinct keys.
  return (
    <View style={styles.screen}>
      <ScreenHeader leftWidth={tpx(44)} rightWidth={0}>
        <View style={styles.searchRow}>
          <TxtInput
            label={$t('checkSendPackage.searchPlaceholder')}
            value={text}
            onChangeText={setText}
            onSubmitEditing={search}
            returnKeyType="search"
            placeholder={$t('checkSendPackage.searchPlaceholder')}
            placeholderTextColor={colors.placeholder}
            style={styles.field}
          />
          <Press label={$t('actions.search')} small onPress={search} style={styles.lens}>
            <Picture source={loadImage('search')} tint={colors.onAccent} style={styles.lensIcon} />
          </Press>
        </View>
      </ScreenHeader>
      <PagedList
        list={list}
        orderedRows={0}
        columns={2}
        keyOf={(goods, index) => `${goods.itemId ?? goods.id}-${index}`}
        header={<Txt style={styles.tip}>{$t('checkSendPackage.searchResultTip')}</Txt>}
        renderRow={(goods) => (
          <GoodsItem
            goods={goods}
            loadRoutes={() => findRoutes(goods, siteNameKeyword)}
            onFound={() => navigationService.navigate('ResultNew', { siteNameLabel, siteNameKeyword })}
          />
        )}
      />
    </View>
  )
}

interface GoodsItemProps {
  goods: GoodsRow
  /**
   * Resolves once the routes are stored and rejects if there are none, so onFound may only be
   * called after it has resolved.
   */
  loadRoutes: () => Promise<void>
  onFound: () => void
}

function GoodsItem({ goods, loadRoutes, onFound }: GoodsItemProps) {
  // The busy state belongs to the single item, so the spinner shows only on the goods whose button
  // was pressed.
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()
  const { pictUrl, title } = goods.itemBasicInfo ?? {}
  const { zkFinalPrice, finalPromotionPrice } = goods.pricePromotionInfo ?? {}
  // Falls back to the promotion price if the first price is missing, zero or not a number. The
  // conversion also drops trailing zeros: "12.50" is shown as 12.5.
  const price = Number(zkFinalPrice) || finalPromotionPrice
  // Titles are Chinese, and only shown to members who read Chinese.
  const readsChinese = ['zh-CN', 'zh-TW'].includes(currentLanguage())

  const findRoute = () =>
    run(async () => {
      try {
        await loadRoutes()
        // The member may have left during the request. The routes are stored by then, but opening
        // the result screen would pull the member away from wherever they are now.
        if (isScreenActive()) onFound()
      } catch (error) {
        // A connection error doesn't mean that there is no route.
        if (error instanceof RequestError) return showError(error)
        // What remains are errors such as goods without a category or an empty list of routes. The
        // alert is about this screen, so it is left out once the member has moved on.
        if (!isScreenActive()) return
        console.warn('No route found:', String(error))
        showAlert($t('checkSendPackage.noCanUseInfo'), $t('checkSendPackage.toAskClientService'), [
          { text: $t('common.cancel'), style: 'cancel' },
          { text: $t('checkSendPackage.toAsk'), onPress: () => navigationService.navigate('ClientPage') },
        ])
      }
    })

  return (
    <View style={styles.goods}>
      <Picture source={{ uri: pictUrl }} style={styles.picture} />
      {readsChinese ? (
        <Txt numberOfLines={2} style={type.body}>
          {title}
        </Txt>
      ) : null}
      <View style={styles.bottom}>
        <Txt style={styles.price}>¥{price}</Txt>
        <Press
          label={`${$t('checkSendPackage.search')} ${title ?? ''}`}
          onPress={findRoute}
          style={styles.findRoute}
        >
          {busy ? (
            <Spinner color={colors.onAccent} />
          ) : (
            <Txt style={styles.queryText}>{$t('checkSendPackage.search')}</Txt>
          )}
        </Press>
      </View>
    </View>
  )
}

/**
 * The search field and the lens button share a height of 36, and the radius of 18 is half of that,
 * which makes the button a circle.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  searchRow: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.s },
  field: {
    flex: 1,
    height: 36,
    paddingHorizontal: space.m,
    borderRadius: radius.pill,
    backgroundColor: colors.field,
    ...type.body,
  },
  lens: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  lensIcon: { width: 18, height: 18 },
  tip: { ...type.body, color: colors.textSoft, padding: space.m },
  goods: {
    margin: space.s,
    padding: space.s,
    gap: space.s,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  picture: { width: '100%', aspectRatio: 1, borderRadius: radius.m },
  bottom: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  price: { ...type.subtitle, color: colors.price },
  findRoute: {
    minWidth: 64,
    height: touchTarget - 12,
    paddingHorizontal: space.m,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  queryText: { ...type.caption, color: colors.onAccent },
})
