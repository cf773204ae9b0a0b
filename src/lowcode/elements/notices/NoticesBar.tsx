/*
 * Loads up to 50 notices for the signed-in member, keeps those that are valid now, and shows one
 * of them as a strip and in a modal. Strip and modal share one `index` into the filtered list, so
 * stepping through the modal also changes the title in the strip. A tap on the strip first tries
 * the link of the notice; if `followNotice` returns `false`, as it does for a notice with
 * `content`, the modal opens instead.
 */
import dayjs from 'dayjs'
import { useState } from 'react'

import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { Notice } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppSelector } from '@/store/hooks'
import { navigationService } from '@/utils/navigationService'

import { StableHeight } from '../StableHeight'
import { NoticeModal } from './NoticeModal'
import { followNotice } from './noticeLink'
import { snoozeNotices, canOpenAutomatically } from './noticeSnooze'
import { UniNoticeBar } from './UniNoticeBar'

/** Whether a notice is valid now. Unlike in `ArticleScroller`, a notice with a start time needs an end time, too. */
const isCurrent = ({ status, startTime, endTime }: Notice) =>
  Number(status) === 1 &&
  (!startTime || Boolean(endTime && dayjs().isAfter(dayjs(startTime)) && dayjs().isBefore(dayjs(endTime))))

/**
 * Strip with the title of a notice, for members only. After another sign-in, the `key` makes it start with the newest
 * notice.
 */
export function NoticesBar() {
  const memberId = useAppSelector((state) => state.user.id)
  return memberId ? <Notices key={memberId} /> : null
}

function Notices() {
  const { data, loading, failed } = useLoad(() => mainApi.getNoticesList({ pageNo: 0, pageSize: 50 }))
  const [index, setIndex] = useState(0)
  // React calls `canOpenAutomatically` once, on mount. A snooze stored later therefore doesn't
  // close an open modal.
  const [isOpen, setOpen] = useState(canOpenAutomatically)
  const notices = (data?.dataList ?? []).filter(isCurrent)
  const notice = notices[index]
  return (
    <StableHeight name="noticesBar" isWaiting={loading} hasFailed={failed}>
      {notice ? (
        <UniNoticeBar
          text={getTransfersTextByKey(notice.title ?? '')}
          moreText={$t('actions.more')}
          backgroundColor="#FFF7E6"
          fontSize={12}
          showIcon
          showGetMore
          onPress={() => followNotice(notice) || setOpen(true)}
          onGetMore={() => navigationService.navigate('NoticesList')}
        />
      ) : null}
      <NoticeModal
        isLarge
        visible={isOpen}
        notices={notices}
        currentIndex={index}
        onClose={() => setOpen(false)}
        onClose3Day={() => {
          // Closing lasts until the next mount. The stored time is what keeps the modal shut after
          // that.
          snoozeNotices()
          setOpen(false)
        }}
        onPrevious={() => setIndex(index - 1)}
        onNext={() => setIndex(index + 1)}
      />
    </StableHeight>
  )
}
