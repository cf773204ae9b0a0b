/*
 * Asks for a confirmation in a centred panel, with the caller's content between the title and a
 * row of two buttons. It keeps no state, so the caller has to change `visible` after either
 * callback.
 */
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'

import { ButtonRow } from '@/components/ButtonRow'
import { CenterPanel } from '@/components/overlays/CenterPanel'
import { space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

export interface CenterDialogProps {
  visible: boolean
  title: string
  children: ReactNode
  confirmText?: string
  /**
   * Blocks only the confirm button, for example while the content is incomplete. `busy` blocks it
   * too and changes its text.
   */
  canConfirm?: boolean
  /** Whether the action that the member has confirmed is still running. */
  busy?: boolean
  onConfirm: () => void
  /**
   * Called by the cancel button and when the panel asks to close, even while `busy`, so it may
   * arrive during the confirmed action.
   */
  onCancel: () => void
}

export function CenterDialog({
  visible,
  title,
  children,
  confirmText = $t('actions.confirm'),
  canConfirm = true,
  busy = false,
  onConfirm,
  onCancel,
}: CenterDialogProps) {
  return (
    <CenterPanel visible={visible} label={title} onRequestClose={onCancel} style={styles.box}>
      <Txt role="heading" style={styles.title}>
        {title}
      </Txt>
      {children}
      <ButtonRow
        buttons={[
          { text: $t('actions.cancel'), onPress: onCancel },
          {
            text: busy ? $t('messages.loading') : confirmText,
            isPrimary: true,
            disabled: busy || !canConfirm,
            onPress: onConfirm,
          },
        ]}
      />
    </CenterPanel>
  )
}

const styles = StyleSheet.create({
  box: { paddingVertical: space.xl },
  title: { ...type.title, textAlign: 'center' },
})
