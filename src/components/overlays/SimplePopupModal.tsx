import { useImperativeHandle, useState, type ReactNode, type Ref } from 'react'
import {
  Animated,
  Platform,
  Pressable,
  StyleSheet,
  View,
  type DimensionValue,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transSafeBottomHeight, transStatusBarHeight } from '@/base/scale'

import { CloseButton } from '../CloseButton'
import { colors } from '../style'
import { useViewport } from '../useViewport'
import { useOpenAnimation } from '../useOpenAnimation'
import { Overlay } from './Overlay'
import type { PopupHandle } from './popupHandle'
import { scrollsAsWhole } from './scrollsAsWhole'

export interface SimplePopupModalProps {
  ref?: Ref<PopupHandle>
  /** Whether the sheet is opened and closed by its `ref`, not by `visible`. */
  refOpen?: boolean
  visible?: boolean
  /** Called before the member closes the sheet; `false` keeps it open. */
  canClose?: () => boolean
  /** Called when the member closes the sheet: by the back button, the close button or a tap beside it. */
  onRequestClose?: () => void
  children?: ReactNode
  /** Points, or a share of the window's height such as "70%". */
  height?: DimensionValue
  backgroundColor?: string
  borderRadius?: number
  /** Style that is applied last, for instance to remove the sheet's padding. */
  contentWrapperStyle?: StyleProp<ViewStyle>
  showCloseButton?: boolean
  closeButtonStyle?: StyleProp<ViewStyle>
  /** Whether a tap beside the sheet closes it. */
  modelBgClickToClose?: boolean
  /** Screen reader label, announced when the sheet opens. */
  label?: string
}

/** Bottom sheet. Screens render it closed and open it by its `ref`. */
export function SimplePopupModal({
  ref,
  refOpen = true,
  visible = false,
  canClose,
  onRequestClose,
  children,
  height = 400,
  backgroundColor = '#ffffff',
  borderRadius = 0,
  contentWrapperStyle,
  showCloseButton = false,
  closeButtonStyle,
  modelBgClickToClose = true,
  label,
}: SimplePopupModalProps) {
  const [opened, setOpened] = useState(false)
  const shown = refOpen ? opened : visible
  const sheet = useOpenAnimation(shown)
  const dim = useOpenAnimation(opened, { delay: 100 })
  const insets = useSafeAreaInsets()
  const window = useViewport()
  useImperativeHandle(ref, () => ({ open: () => setOpened(true), close: () => setOpened(false) }), [])

  if (!sheet.present) return null

  const requestClose = () => {
    if (canClose && !canClose()) return
    if (refOpen) setOpened(false)
    onRequestClose?.()
  }
  // Android: the dimmed background disappears at once; elsewhere it fades out with the sheet.
  const dimmed = opened || (dim.present && Platform.OS !== 'android')
  // A percentage refers to the whole window, not only to the part above the keyboard.
  const share = typeof height === 'string' && height.endsWith('%') ? parseFloat(height) / 100 : undefined
  const slide = sheet.progress.interpolate({ inputRange: [0, 1], outputRange: [window.height, 0] })
  return (
    <Overlay
      layer="sheet"
      label={label}
      onRequestClose={requestClose}
      leaving={!shown}
      hidesWithScreen={refOpen}
    >
      {dimmed ? (
        <Animated.View style={[styles.dim, { opacity: dim.progress }]}>
          <Pressable
            style={styles.free}
            tabIndex={-1}
            accessible={false}
            onPress={modelBgClickToClose ? requestClose : undefined}
          />
        </Animated.View>
      ) : null}
      <View style={[styles.above, { paddingTop: transStatusBarHeight(insets.top) }]} />
      <Animated.View
        style={[
          styles.sheet,
          {
            height: share ? window.height * share : height,
            backgroundColor,
            borderTopLeftRadius: borderRadius,
            borderTopRightRadius: borderRadius,
            paddingBottom: transSafeBottomHeight(insets.bottom, tpx(12)),
          },
          contentWrapperStyle,
          window.isLow && scrollsAsWhole,
          { transform: [{ translateY: slide }] },
        ]}
      >
        {showCloseButton ? (
          <CloseButton onPress={requestClose} style={[styles.close, closeButtonStyle]} />
        ) : null}
        {children}
      </Animated.View>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  dim: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, backgroundColor: colors.dim },
  free: { flex: 1 },
  // Keeps part of the screen visible above a tall sheet: for many sheets, a tap there is the only way to close them.
  above: { flexGrow: 1, minHeight: '8%', pointerEvents: 'none' },
  // The sheet shrinks when the keyboard opens, instead of being pushed out of the window.
  sheet: { flexShrink: 1, padding: tpx(20) },
  close: { position: 'absolute', top: tpx(15), right: tpx(15), zIndex: 1 },
})
