import type { ReactNode } from 'react'
import { Animated, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Overlay } from '@/components/overlays/Overlay'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useReveal } from '@/components/useReveal'
import { $t } from '@/i18n/language'

export interface CenterDialogProps {
  visible: boolean
  title: string
  children: ReactNode
  canConfirm?: boolean
  onConfirm: () => void
  onCancel: () => void
}

/** A question in the middle of the screen, with a button to decline and one to go on. */
export function CenterDialog({
  visible,
  title,
  children,
  canConfirm = true,
  onConfirm,
  onCancel,
}: CenterDialogProps) {
  const { present, progress } = useReveal(visible, { duration: 200 })
  if (!present) return null
  return (
    <Overlay layer="sheet" label={title} onRequestClose={onCancel} leaving={!visible} hidesWithScreen>
      <Animated.View style={[styles.dim, { opacity: progress }]}>
        <View style={styles.box}>
          <Txt role="heading" style={styles.title}>
            {title}
          </Txt>
          {children}
          <View style={styles.buttons}>
            <Press onPress={onCancel} style={[styles.button, styles.cancel]}>
              <Txt style={styles.cancelText}>{$t('actions.cancel')}</Txt>
            </Press>
            <Press onPress={onConfirm} disabled={!canConfirm} style={[styles.button, styles.confirm]}>
              <Txt style={styles.confirmText}>{$t('actions.confirm')}</Txt>
            </Press>
          </View>
        </View>
      </Animated.View>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.dim },
  box: {
    width: '80%',
    maxWidth: tpx(400),
    paddingVertical: space.xl,
    paddingHorizontal: space.l,
    gap: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
  title: { ...type.title, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: space.m },
  button: {
    flex: 1,
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  cancel: { backgroundColor: colors.line },
  cancelText: { ...type.button, color: colors.textSoft },
  confirm: { backgroundColor: colors.accent },
  confirmText: { ...type.button, color: colors.onAccent },
})
