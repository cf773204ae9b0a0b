/*
 * Loads the shop's current notices, passes them to a bar that shows their titles, and controls the
 * popup with their texts. After loading, the popup may open by itself, at most once while the
 * shared runtime flag stays set. Pressing a title follows the notice's link or opens the popup,
 * and a notice from the design is fetched by its id first. The bar's list and the popup's list are
 * separate states, because the popup may show a single fetched notice.
 */
import dayjs from 'dayjs'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { runtimeFlags } from '@/config/site'
import { mainApi } from '@/services/mainApi'
import type { Notice } from '@/services/mainApi/types'
import { urlToPage } from '@/utils/linkAction'

import type { ElementViewProps } from '../../pageDesign'
import { NoticeBar, type NoticeBarConfig, type ShownNotice } from './NoticeBar'
import { NoticeModal } from './NoticeModal'
import { followNotice } from './noticeLink'
import { snoozeNotices, canOpenAutomatically } from './noticeSnooze'

interface ArticleScrollerConfig extends NoticeBarConfig {
  /** Shows the shop's current notices. */
  asyncQebSystem?: boolean
  /** Contrary to its name, `true` keeps the popup closed until the member opens it. */
  autoOpenPopup?: boolean
}

/**
 * The dates count only if both are set: a notice with just an end time is current as long as its
 * status is 1. Both limits are exclusive.
 */
const isCurrent = ({ status, startTime, endTime }: Notice) =>
  Number(status) === 1 &&
  (!startTime || !endTime || (dayjs().isAfter(dayjs(startTime)) && dayjs().isBefore(dayjs(endTime))))

const logError = (error: unknown) => console.warn('The notices failed to load:', String(error))

/** The shop's notices: a line with their titles in turn, and a popup with their texts. */
export function ArticleScroller({ config }: ElementViewProps<ArticleScrollerConfig>) {
  const { asyncQebSystem, autoOpenPopup } = config
  const [loaded, setLoaded] = useState<ShownNotice[]>([])
  const [notices, setNotices] = useState<Notice[]>([])
  // -1 selects no notice, so the popup renders nothing until a list has been set.
  const [index, setIndex] = useState(-1)
  const [isOpen, setOpen] = useState(false)

  useEffect(() => {
    if (!asyncQebSystem) return
    let isActive = true
    let timer: ReturnType<typeof setTimeout> | undefined

    // An `ArticleScroller` on another screen may have opened its popup meanwhile.
    const openOnce = () => {
      // Checked when the timer fires and not when it is set, so that of two waiting instances only
      // the first opens its popup.
      if (runtimeFlags.isOpenAppMsgDialog) return
      runtimeFlags.isOpenAppMsgDialog = true
      setOpen(true)
    }
    // `isQeb` marks notices that come with their text, so that a press needs no second request.
    mainApi.getNoticesList({ pageNo: 0, pageSize: 10 }).then(({ data }) => {
      const current = (data?.dataList ?? []).filter(isCurrent).map((notice) => ({ ...notice, isQeb: true }))
      // An empty result leaves `loaded` empty, and the bar keeps showing the notices of the
      // design.
      if (!isActive || !current.length) return
      setLoaded(current)
      setNotices(current)
      setIndex(0)
      if (!autoOpenPopup && canOpenAutomatically()) timer = setTimeout(openOnce, 100)
    }, logError)
    // Prevents a late reply from changing state, and a waiting popup from opening, after
    // unmounting or a change of the settings.
    return () => {
      isActive = false
      clearTimeout(timer)
    }
  }, [asyncQebSystem, autoOpenPopup])

  const show = (list: Notice[], position: number) => {
    setNotices(list)
    setIndex(position)
    setOpen(true)
  }

  const openNotice = async (notice: ShownNotice, position: number) => {
    // `position` comes from the bar, which shows `loaded` whenever it isn't empty, so it fits that
    // list. The popup opens only if `followNotice` returns a falsy value.
    if (notice.isQeb) return void (followNotice(notice) || show(loaded, position))
    try {
      const { data } = await mainApi.getNoticesList({ id: notice.id, pageNo: 0, pageSize: 1 })
      const found = data?.dataList?.[0]
      if (!found) return
      // `String` accepts the type as 0 or '0'. A notice of this type without content is treated as
      // a link, too.
      if (String(found.type) === '0' && found.content) show([found], 0)
      else urlToPage({ type: 'link', value: found.linkArg })
    } catch (error) {
      logError(error)
    }
  }

  return (
    <View style={styles.box}>
      <NoticeBar config={config} selectNotices={loaded} onNoticeClick={openNotice} />
      <NoticeModal
        visible={isOpen}
        notices={notices}
        currentIndex={index}
        onClose={() => setOpen(false)}
        onClose3Day={() => {
          snoozeNotices()
          setOpen(false)
        }}
        onPrevious={() => setIndex(Math.max(0, index - 1))}
        onNext={() => setIndex(Math.min(notices.length - 1, index + 1))}
      />
    </View>
  )
}

const styles = StyleSheet.create({ box: { minWidth: tpx(200), minHeight: tpx(20) } })
