import { useEffect, useState } from 'react'
import type { TextStyle } from 'react-native'

import { Press } from '@/components/Press'
import { Txt } from '@/components/Txt'
import type { Notice } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { safeStyle, scaled } from '../../elementStyle'

/** `isQeb`: the text of the notice has been loaded, too. */
export type ShownNotice = Notice & { isQeb?: boolean }

export interface NoticeBarConfig {
  /** Notices that were selected in the page designer. */
  selectNotices?: ShownNotice[]
  textColor?: string
  fontSize?: number
  fontWeight?: TextStyle['fontWeight']
}

export interface NoticeBarProps {
  config: NoticeBarConfig
  /** Notices to show instead of those in `config`. An empty list has no effect. */
  selectNotices: ShownNotice[]
  onNoticeClick: (notice: ShownNotice, index: number) => void
}

interface Rotation {
  count: number
  index: number
}

const showNext = ({ count, index }: Rotation): Rotation => ({
  count,
  index: index + 1 < count ? index + 1 : 0,
})

/** Shows the titles of notices in turn, five seconds each. */
export function NoticeBar({ config, selectNotices, onNoticeClick }: NoticeBarProps) {
  const notices = selectNotices.length ? selectNotices : (config.selectNotices ?? [])
  const count = notices.length
  const [rotation, setRotation] = useState<Rotation>({ count: 0, index: 0 })
  if (rotation.count !== count)
    setRotation(count ? showNext({ count, index: rotation.index }) : { count, index: rotation.index })

  useEffect(() => {
    if (!count) return
    const timer = setInterval(() => setRotation(showNext), 5000)
    return () => clearInterval(timer)
  }, [count])

  const notice = notices[rotation.index]
  if (!notice?.title) return null
  return (
    <Press onPress={() => onNoticeClick(notice, rotation.index)}>
      <Txt
        numberOfLines={1}
        style={safeStyle({
          color: config.textColor || '#FF9A43',
          fontSize: scaled(config.fontSize, 14),
          fontWeight: config.fontWeight || 'bold',
        })}
      >
        {getTransfersTextByKey(notice.title)}
      </Txt>
    </Press>
  )
}
