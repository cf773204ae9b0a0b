import { useEffect, useState } from 'react'
import type { TextStyle } from 'react-native'

import { Press } from '@/components/Press'
import { Txt } from '@/components/Txt'
import type { Notice } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { safeStyle, scaled } from '../../elementStyle'

/** A notice, and whether its text is at hand. */
export type ShownNotice = Notice & { isQeb?: boolean }

export interface NoticeBarConfig {
  /** The notices that the designer has picked. */
  selectNotices?: ShownNotice[]
  textColor?: string
  fontSize?: number
  fontWeight?: TextStyle['fontWeight']
}

export interface NoticeBarProps {
  config: NoticeBarConfig
  /** Stand in place of the designer's. */
  selectNotices: ShownNotice[]
  onNoticeClick: (notice: ShownNotice, index: number) => void
}

interface Turn {
  count: number
  index: number
}

const turnOn = ({ count, index }: Turn): Turn => ({ count, index: index + 1 < count ? index + 1 : 0 })

/** The titles of notices in one line, each for five seconds. */
export function NoticeBar({ config, selectNotices, onNoticeClick }: NoticeBarProps) {
  const notices = selectNotices.length ? selectNotices : (config.selectNotices ?? [])
  const count = notices.length
  const [turn, setTurn] = useState<Turn>({ count: 0, index: 0 })
  if (turn.count !== count)
    setTurn(count ? turnOn({ count, index: turn.index }) : { count, index: turn.index })

  useEffect(() => {
    if (!count) return
    const timer = setInterval(() => setTurn(turnOn), 5000)
    return () => clearInterval(timer)
  }, [count])

  const notice = notices[turn.index]
  if (!notice?.title) return null
  return (
    <Press onPress={() => onNoticeClick(notice, turn.index)}>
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
