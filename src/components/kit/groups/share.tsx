/*
 * Supplies the kit page with samples of sharing, account binding and language choice. The share
 * card opens through its ref, so both of its samples go through Sharing, which adds a button; the
 * other two components are listed directly.
 */
import { useRef } from 'react'

import { LanguageSwitcher } from '../../LanguageSwitcher'
import type { PopupHandle } from '../../overlays/popupHandle'
import { Press } from '../../Press'
import { ShareCard, type ShareCardProps } from '../../share/ShareCard'
import { colors } from '../../style'
import { TaobaoBindLink } from '../../taobao/TaobaoBindLink'
import { Txt } from '../../Txt'
import type { KitGroup } from '../KitPage'

function Sharing(props: ShareCardProps) {
  // Null until ShareCard attaches its handle, hence the optional call on press.
  const card = useRef<PopupHandle>(null)
  return (
    <>
      <Press onPress={() => card.current?.open()}>
        <Txt style={{ color: colors.accent }}>Open</Txt>
      </Press>
      <ShareCard ref={card} {...props} />
    </>
  )
}

const group: KitGroup = {
  title: 'Sharing and binding',
  samples: {
    'Sharing goods': () => <Sharing title="Canvas bag" url="https://shop.example/goods/1" />,
    'Quick actions only': () => <Sharing hideShare />,
    'Connecting the Taobao account': TaobaoBindLink,
    'Language switcher': LanguageSwitcher,
  },
}
export default group
