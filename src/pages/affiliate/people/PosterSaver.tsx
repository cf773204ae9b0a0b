import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { savePicToAlbum } from '@/components/upload/savePicToAlbum'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

import { Poster, type PosterCode } from './Poster'

export interface PosterSaverHandle {
  /** Resolves to whether the poster was saved. The member has seen the result. */
  save: (picture?: string) => Promise<boolean>
}

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))

/** Renders a poster outside of the screen and saves it. The member may swipe to another one meanwhile. */
export function PosterSaver({ ref, code }: { ref?: Ref<PosterSaverHandle>; code: PosterCode }) {
  const view = useRef<View>(null)
  const onImageSettled = useRef<(isLoaded: boolean) => void>(undefined)
  const [poster, setPoster] = useState<{ picture?: string }>()

  useImperativeHandle(ref, () => ({
    async save(picture) {
      const isLoaded = await new Promise<boolean>((resolve) => {
        onImageSettled.current = resolve
        setPoster({ picture })
        if (!picture) resolve(true)
      })
      try {
        if (!isLoaded) {
          showAlert($t('native.save.failed'))
          return false
        }
        // The loaded image appears in the next frame.
        await nextFrame()
        await nextFrame()
        return await savePicToAlbum(view)
      } finally {
        setPoster(undefined)
      }
    },
  }))

  if (!poster) return null
  return (
    <View aria-hidden style={styles.aside}>
      <Poster
        ref={view}
        picture={poster.picture}
        code={code}
        onImageSettled={(isLoaded) => onImageSettled.current?.(isLoaded)}
      />
    </View>
  )
}

const styles = StyleSheet.create({ aside: { position: 'absolute', top: 0, left: -tpx(1000) } })
