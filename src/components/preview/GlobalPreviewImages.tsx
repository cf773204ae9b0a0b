import { useEffect, useState } from 'react'

import { $on } from '@/base/events'

import { PREVIEW_IMAGES_EVENT, type PreviewedImages } from './previewImages'
import { PreviewOverlay } from './PreviewOverlay'

/** The one preview that `previewImages` speaks to. */
export function GlobalPreviewImages() {
  const [visible, setVisible] = useState(false)
  const [{ images, initialIndex = 0 }, setShown] = useState<PreviewedImages>({ images: [] })

  useEffect(
    () =>
      $on<PreviewedImages | undefined>(PREVIEW_IMAGES_EVENT, (next) => {
        // Links of page designs can send any event, without a record.
        if (!next?.images?.length) return
        setShown(next)
        setVisible(true)
      }),
    [],
  )

  const close = () => {
    setVisible(false)
    setShown({ images: [] })
  }
  return <PreviewOverlay visible={visible} images={images} initialIndex={initialIndex} onClose={close} />
}
