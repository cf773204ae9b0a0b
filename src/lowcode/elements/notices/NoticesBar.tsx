import dayjs from 'dayjs'
import { useEffect, useState } from 'react'

import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { Notice } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppState } from '@/store/useAppState'
import { navigationService } from '@/utils/navigationService'

import { NoticeModal } from './NoticeModal'
import { followNotice } from './noticeLink'
import { keepQuiet, mayOpenByItself } from './quietTime'
import { UniNoticeBar } from './UniNoticeBar'

/** Unlike in the line of titles, a notice that has begun needs an end as well. */
const isCurrent = ({ status, startTime, endTime }: Notice) =>
  Number(status) === 1 &&
  (!startTime || Boolean(endTime && dayjs().isAfter(dayjs(startTime)) && dayjs().isBefore(dayjs(endTime))))

/** The notices for members, as a strip that stays on the newest one. */
export function NoticesBar() {
  const memberId = useAppState((state) => state.user.id)
  const [notices, setNotices] = useState<Notice[]>([])
  const [index, setIndex] = useState(0)
  const [isOpen, setOpen] = useState(false)

  useEffect(() => {
    if (!memberId) return
    let shown = true
    mainApi.getNoticesList({ pageNo: 0, pageSize: 50 }).then(
      ({ success, data }) => {
        const current = (success && data?.dataList?.filter(isCurrent)) || []
        if (!shown || !current.length) return
        setNotices(current)
        setIndex(0)
        if (mayOpenByItself()) setOpen(true)
      },
      (error) => console.warn('Error fetching notices:', String(error)),
    )
    return () => {
      shown = false
    }
  }, [memberId])

  const notice = notices[index]
  if (!notice) return null
  return (
    <>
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
      <NoticeModal
        isLarge
        visible={isOpen}
        notices={notices}
        currentIndex={index}
        onClose={() => setOpen(false)}
        onClose3Day={() => {
          keepQuiet()
          setOpen(false)
        }}
        onPrevious={() => setIndex(index - 1)}
        onNext={() => setIndex(index + 1)}
      />
    </>
  )
}
