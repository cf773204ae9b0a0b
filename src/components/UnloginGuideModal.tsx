import { useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { hasToken } from '@/base/session'
import { loadImage } from '@/config/images'
import type { ClickAction } from '@/config/stateTypes'
import { $t } from '@/i18n/language'
import { urlToPage } from '@/utils/linkAction'

import { Overlay } from './overlays/Overlay'
import { Picture } from './Picture'
import { Press } from './Press'
import { useViewport } from './useViewport'
import { useScreenFocus } from './useScreenFocus'
import { Pager } from './visual/Pager'

interface Poster {
  url?: string
  link?: ClickAction
}

export interface UnloginGuideModalProps {
  posters?: Poster[]
  /** In design points, scaled with `tpx`. */
  height?: number
  onClose?: () => void
  /** Part of the screen that stays visible and usable in front of the posters. */
  children?: ReactNode
}

/** Shows the shop's posters to visitors each time a home screen is opened. */
export function UnloginGuideModal({
  posters: entries,
  height = 400,
  onClose,
  children,
}: UnloginGuideModalProps) {
  // Settings may contain an empty string instead of a list, and posters without an image.
  const posters = Array.isArray(entries) ? entries.filter(({ url }) => url) : []
  const [visible, setVisible] = useState<boolean>()
  const window = useViewport()
  // Decides once whether to show the posters, when the screen is visible: it may be mounted in the background.
  const isScreenVisible = useScreenFocus()
  if (isScreenVisible && visible === undefined) setVisible(!hasToken() && posters.length > 0)
  if (!visible) return children

  const close = () => {
    setVisible(false)
    onClose?.()
  }
  const open = ({ link }: Poster) => {
    if (link) urlToPage(link)
    close()
  }
  const size = { width: window.width - tpx(32), height: tpx(height - 20) }
  const picture = (poster: Poster) => (
    <Press still label={$t('actions.view')} onPress={() => open(poster)}>
      <Picture source={{ uri: poster.url }} fit="cover" style={[size, styles.poster]} />
    </Press>
  )

  return (
    <Overlay layer="poster" onRequestClose={close} hidesWithScreen>
      <Press frame style={styles.dim} onPress={close} />
      <View style={styles.middle} pointerEvents="box-none">
        <View style={[styles.box, { maxHeight: tpx(height) }]}>
          {posters.length === 1 ? (
            picture(posters[0])
          ) : (
            <Pager items={posters} renderItem={picture} style={size} dots />
          )}
        </View>
        <Press small label={$t('actions.close')} onPress={close} style={styles.close}>
          <Picture source={loadImage('close')} tint="#fff" style={styles.cross} />
        </Press>
      </View>
      {children}
    </Overlay>
  )
}

const styles = StyleSheet.create({
  dim: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  middle: { flex: 1, flexDirection: 'column-reverse', justifyContent: 'center', paddingHorizontal: tpx(16) },
  box: { borderRadius: tpx(15), backgroundColor: '#fff', overflow: 'hidden' },
  poster: { borderRadius: tpx(15) },
  close: {
    alignSelf: 'flex-end',
    width: tpx(28),
    height: tpx(28),
    borderRadius: tpx(14),
    marginRight: tpx(15),
    marginBottom: tpx(27),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  cross: { width: tpx(14), height: tpx(14) },
})
