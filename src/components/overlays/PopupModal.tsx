import {
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
  type ReactNode,
  type Ref,
} from 'react'
import { Animated, Platform, type StyleProp, type ViewStyle } from 'react-native'

import { useViewport } from '../useViewport'
import { ModalContent, type SlideDirection } from './ModalContent'
import { Overlay } from './Overlay'
import type { PopupHandle } from './popupHandle'

export interface PopupModalProps {
  ref?: Ref<PopupHandle>
  /** Whether the panel is open. The caller has to reset `visible` in `onClose`. */
  visible?: boolean
  /** Called before the back button or the close button closes the panel. */
  onRequestClose?: () => void
  /** Called after the closing animation. */
  onClose?: () => void
  children?: ReactNode
  /** Size of the panel in the direction of the slide: points, or a share of the window's height such as "70%". */
  height?: number | string
  slideDirection?: SlideDirection
  /** In ms. */
  animationDuration?: number
  backgroundColor?: string
  overlayColor?: string
  borderRadius?: number
  showCloseButton?: boolean
  closeButtonStyle?: StyleProp<ViewStyle>
  closeIconStyle?: StyleProp<ViewStyle>
  disableBackdropPress?: boolean
  disableDragToClose?: boolean
  contentStyle?: StyleProp<ViewStyle>
  /** Whether the panel covers only the view that contains it, not the whole window. */
  useCustomModal?: boolean
  /** Screen reader label, announced when the panel opens. */
  label?: string
}

function panelSize(height: number | string, windowHeight: number): number {
  if (typeof height === 'number') return height
  const share = /^(\d+(?:\.\d+)?)%$/.exec(height)
  return (windowHeight * Number(share?.[1] ?? 70)) / 100
}

/** Panel that slides in from an edge. It stays visible when the app opens another screen. */
export function PopupModal({
  ref,
  visible = false,
  onRequestClose,
  onClose,
  children,
  height = '70%',
  slideDirection = 'bottom',
  animationDuration = 300,
  backgroundColor = '#fff',
  overlayColor = 'rgba(0, 0, 0, 0.5)',
  borderRadius = 10,
  showCloseButton = true,
  disableBackdropPress = false,
  useCustomModal = false,
  label,
  ...appearance
}: PopupModalProps) {
  const [shown, setShown] = useState(false)
  const [leaving, setLeaving] = useState(false)
  const [slideAnim] = useState(() => new Animated.Value(0))
  const [overlayAnim] = useState(() => new Animated.Value(0))
  const latestOnClose = useRef(onClose)
  const closeTimers = useRef<ReturnType<typeof setTimeout>[]>([])
  const { width, height: windowHeight } = useViewport()

  const startOffset =
    { bottom: windowHeight, top: -windowHeight, left: -width, right: width }[slideDirection] ?? 0
  const animate = (value: Animated.Value, toValue: number) =>
    Animated.timing(value, { toValue, duration: animationDuration, useNativeDriver: Platform.OS !== 'web' })
  const cancelClosing = () => closeTimers.current.splice(0).forEach(clearTimeout)

  const open = () => {
    cancelClosing()
    setShown(true)
    setLeaving(false)
    slideAnim.setValue(startOffset)
    Animated.parallel([animate(overlayAnim, 1), animate(slideAnim, 0)]).start()
  }
  const close = () => {
    const end = () => {
      setShown(false)
      latestOnClose.current?.()
    }
    closeTimers.current.push(setTimeout(end, animationDuration + 100))
    setLeaving(true)
    Animated.parallel([animate(overlayAnim, 0), animate(slideAnim, startOffset)]).start()
  }
  useImperativeHandle(ref, () => ({ open, close }))

  const syncVisible = useEffectEvent(() => {
    if (visible && !shown) open()
    if (!visible && shown) close()
  })
  // eslint-disable-next-line react-hooks/set-state-in-effect -- the panel moves when the caller changes `visible`
  useEffect(() => syncVisible(), [visible])
  useEffect(() => {
    latestOnClose.current = onClose
  }, [onClose])
  useEffect(() => {
    const pending = closeTimers.current
    return () => pending.forEach(clearTimeout)
  }, [])

  const content = (
    <ModalContent
      {...appearance}
      visible={(shown || visible) && !leaving}
      overlayColor={overlayColor}
      overlayAnim={overlayAnim}
      slideAnim={slideAnim}
      slideDirection={slideDirection}
      borderRadius={borderRadius}
      modalHeight={panelSize(height, windowHeight)}
      backgroundColor={backgroundColor}
      showCloseButton={showCloseButton}
      onBackdropPress={() => !disableBackdropPress && close()}
      onClose={close}
      onRequestClose={onRequestClose}
      useCustomModal={useCustomModal}
    >
      {children}
    </ModalContent>
  )
  if (useCustomModal) return content
  if (!shown && !visible) return null

  const requestClose = () => {
    onRequestClose?.()
    close()
  }
  return (
    <Overlay layer="sheet" label={label} onRequestClose={requestClose} leaving={leaving}>
      {content}
    </Overlay>
  )
}
