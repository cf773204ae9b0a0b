/*
 * Waits for an event with images, loads the viewer and shows it. One state holds both content and
 * visibility: an empty `images` array means closed.
 */
import { useEffect, useState } from 'react'

import { $on } from '@/base/events'
import { chunkErrorText } from '@/utils/chunkErrors'
import { showToast } from '@/utils/messages'

import { PREVIEW_IMAGES_EVENT, type PreviewedImages } from './previewImages'
import type { PreviewOverlay } from './PreviewOverlay'

/** Image preview opened by `previewImages`. Its viewer is a chunk of its own, loaded on first use. */
export function GlobalPreviewImages() {
  const [Viewer, setViewer] = useState<typeof PreviewOverlay>()
  const [{ images, initialIndex = 0 }, setShown] = useState<PreviewedImages>({ images: [] })

  useEffect(
    () =>
      $on(PREVIEW_IMAGES_EVENT, (next) => {
        // An event without images is ignored and leaves an open preview as it is.
        if (!next?.images?.length) return
        import('./PreviewOverlay').then(
          (file) => {
            // Wrapped in a function, since React would call a bare component as an updater and
            // store its result.
            setViewer(() => file.PreviewOverlay)
            setShown(next)
          },
          () => showToast(chunkErrorText()),
        )
      }),
    [],
  )

  const close = () => setShown({ images: [] })
  // Otherwise the preview would stay open above the next screen.
  useEffect(() => $on('screen-changed', close), [])

  if (!Viewer) return null
  return <Viewer visible={images.length > 0} images={images} initialIndex={initialIndex} onClose={close} />
}
