/*
 * Waits for `MINI_PROGRAM_OPEN` and shows the path from the event in an overlay. The path is the
 * only state and also tells whether the screen is open: an event fills it, closing empties it.
 */
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $on } from '@/base/events'
import { $t } from '@/i18n/language'

import { Navbar } from './Navbar'
import { Overlay } from './overlays/Overlay'
import { colors, space, type } from './style'
import { Txt } from './Txt'

/** Some links lead to mini programs. Without a runtime for these, the member sees the path of the link. */
export function MiniProgramScreen() {
  const [path, setPath] = useState('')
  // Subscribes once per mount and hands the result of `$on` to React as the cleanup. An event
  // without a path closes the screen.
  useEffect(() => $on('MINI_PROGRAM_OPEN', (page) => setPath(page?.path ?? '')), [])
  if (!path) return null

  // Shared by the back arrow and the overlay's own close request.
  const close = () => setPath('')
  const title = $t('text.notAvailable')
  return (
    <Overlay layer="sheet" label={title} onRequestClose={close}>
      <View style={styles.full}>
        <Navbar title={title} leftIcon="back" onLeftClick={close} statusBar border />
        <View style={styles.middle}>
          <Txt style={styles.path}>{path}</Txt>
        </View>
      </View>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  full: { flex: 1, backgroundColor: colors.page },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space.xl },
  path: { ...type.body, color: colors.textSoft, textAlign: 'center' },
})
