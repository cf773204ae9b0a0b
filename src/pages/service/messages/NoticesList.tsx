/*
 * Lists the shop's notices page by page and opens the tapped one. `followNotice` gets the first
 * chance to handle a tap. If it declines, the notice is put into state and a single popup, shared
 * by all rows, shows its title and its HTML content. Titles and content pass through
 * `getTransfersTextByKey` before they are displayed.
 */
import { useRef, useState } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { Empty } from '@/components/Empty'
import { HtmlRender } from '@/components/html/HtmlRender'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { SimplePopupModal } from '@/components/overlays/SimplePopupModal'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { followNotice } from '@/lowcode/elements/notices/noticeLink'
import { mainApi } from '@/services/mainApi'
import type { Notice } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

/** All notices of the shop, including expired ones. */
export default function NoticesList() {
  const list = useList<Notice>({ fetchData: pageFetcher(mainApi.getNoticesList, {}, { flat: true }) })
  // Stays set after the popup is closed, so the popup keeps its text until another notice is
  // opened.
  const [notice, setNotice] = useState<Notice>()
  const sheet = useRef<PopupHandle>(null)
  // The hook renders the screen again when the window changes size, for example on rotation, which
  // updates both the height of the popup and the width of the HTML.
  const window = useWindowDimensions()
  // Before the first tap there is no notice, and the title is looked up with an empty string.
  const title = getTransfersTextByKey(notice?.title ?? '')

  const open = (selected: Notice) => {
    // A truthy result means that the tap has been dealt with, so the popup must stay closed.
    if (followNotice(selected)) return
    setNotice(selected)
    sheet.current?.open()
  }

  // The popup takes 80% of the window height, but at most `tpx(640)`: a window of 700 gives 560 if
  // the limit is larger. The HTML is given the window width less `space.m` on both sides, which
  // matches the horizontal padding of `styles.sheet`. Change these two together.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('text.notice')} />
      <PagedList
        list={list}
        empty={<Empty iconType="content" />}
        contentContainerStyle={styles.list}
        renderRow={(row, index) => (
          <Press
            onPress={() => open(row)}
            style={[
              styles.row,
              index === 0 ? styles.first : styles.next,
              index === list.items.length - 1 && styles.last,
            ]}
          >
            <View style={styles.texts}>
              <Txt numberOfLines={1} style={type.strong}>
                {getTransfersTextByKey(row.title ?? '')}
              </Txt>
              {row.startTime ? (
                <Txt numberOfLines={1} style={styles.soft}>
                  {row.startTime}
                </Txt>
              ) : null}
            </View>
            <Chevron />
          </Press>
        )}
      />
      <SimplePopupModal
        ref={sheet}
        label={title}
        height={Math.min(0.8 * window.height, tpx(640))}
        borderRadius={tpx(10)}
        showCloseButton
        contentWrapperStyle={styles.sheet}
      >
        <View style={styles.title}>
          <Txt role="heading" numberOfLines={2} style={type.subtitle}>
            {title}
          </Txt>
        </View>
        <ScrollView style={styles.content}>
          <HtmlRender
            useWebView
            disableAnchorClick
            html={getTransfersTextByKey(notice?.content ?? '')}
            width={window.width - 2 * space.m}
          />
        </ScrollView>
      </SimplePopupModal>
    </View>
  )
}

/**
 * `first`, `next` and `last` make the separate rows look like one card. A single row gets both
 * `first` and `last`, so all its corners are round. `next` draws the line above a row, which is
 * why the first row has none. `last` goes by the items loaded so far and moves down as pages are
 * added.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  list: { paddingTop: space.m },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    marginHorizontal: space.m,
    padding: space.l,
    backgroundColor: colors.surface,
  },
  first: { borderTopLeftRadius: radius.l, borderTopRightRadius: radius.l },
  next: { borderTopWidth: 1, borderTopColor: colors.line },
  last: { borderBottomLeftRadius: radius.l, borderBottomRightRadius: radius.l },
  texts: { flex: 1, gap: space.xs },
  soft: { ...type.caption, color: colors.textFaint },
  sheet: { paddingTop: tpx(18), paddingHorizontal: space.m },
  title: {
    paddingRight: tpx(40),
    paddingBottom: space.m,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  content: { flex: 1, marginTop: space.m },
})
