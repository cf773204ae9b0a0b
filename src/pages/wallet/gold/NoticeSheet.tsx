/*
 * Wraps arbitrary content and one confirming button in a titled sheet that the parent opens
 * through a ref.
 */
import { useImperativeHandle, useRef, type ReactNode, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { space } from '@/components/style'

interface NoticeSheetProps {
  ref: Ref<PopupHandle>
  title: string
  button: string
  onConfirm: () => void
  children: ReactNode
}

/** A notice that the member has to confirm with its button. Closing the sheet does not confirm the notice. */
export function NoticeSheet({ ref, title, button, onConfirm, children }: NoticeSheetProps) {
  const sheet = useRef<PopupHandle>(null)
  // Forwards to the inner sheet when called, not when the handle is created, so it works with
  // whatever `sheet.current` holds at that moment.
  useImperativeHandle(ref, () => ({
    open: () => sheet.current?.open(),
    close: () => sheet.current?.close(),
  }))
  // Asks the sheet to close before telling the parent, so `onConfirm` can change state or open
  // something else without closing the notice itself.
  const confirm = () => {
    sheet.current?.close()
    onConfirm()
  }
  return (
    <TitledSheet ref={sheet} title={title} height="auto">
      <View style={styles.sheet}>
        {children}
        <PrimaryButton text={button} onPress={confirm} />
      </View>
    </TitledSheet>
  )
}

const styles = StyleSheet.create({
  sheet: { gap: space.l, paddingHorizontal: space.l },
})
