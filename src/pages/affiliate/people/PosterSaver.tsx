import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'

import { tpx } from '@/base/scale'
import { savePicToAlbum } from '@/components/upload/savePicToAlbum'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

import { Poster, type PosterCode } from './Poster'

export interface PosterSaverHandle {
  /** Saves a poster with this image. Resolves to whether the poster was saved; errors have been shown then. */
  save: (picture?: string) => Promise<boolean>
}

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))

/** Renders a poster outside of the screen and saves it, so that the member can swipe to another poster meanwhile. */
export function PosterSaver({ ref, code }: { ref?: Ref<PosterSaverHandle>; code: PosterCode }) {
  const view = useRef<ViewInstance>(null)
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
        // The image is rendered in the frame after its load event.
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
