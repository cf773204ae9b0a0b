import { Fragment, useImperativeHandle, useRef, useState } from 'react'

import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet, type TitledSheetProps } from '@/components/overlays/TitledSheet'

/** A sheet that resets its content each time it opens, so that earlier inputs and uploads are gone. */
export function FreshSheet({ ref, children, ...props }: TitledSheetProps) {
  const [opening, setOpening] = useState(0)
  const sheet = useRef<PopupHandle>(null)
  useImperativeHandle(ref, () => ({
    open: () => {
      setOpening((count) => count + 1)
      sheet.current?.open()
    },
    close: () => sheet.current?.close(),
  }))
  return (
    <TitledSheet ref={sheet} showCloseButton {...props}>
      <Fragment key={opening}>{children}</Fragment>
    </TitledSheet>
  )
}
