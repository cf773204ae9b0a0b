import { useContext, useRef } from 'react'
import {
  Platform,
  ScrollView,
  TextInput,
  type LayoutChangeEvent,
  type ScrollViewInstance,
  type ScrollViewProps,
  type ViewInstance,
} from 'react-native'

import { InOverlayContext } from '../overlays/InOverlayContext'
import { space } from '../style'
import { FormBusyContext } from './FormBusyContext'
import { KeyboardAvoider } from './KeyboardAvoider'

interface FormScrollProps extends ScrollViewProps {
  /** Whether the form is being submitted. Its fields are locked meanwhile. */
  busy?: boolean
}

/** Scroll view of a form. Keeps the focused field above the keyboard. */
export function FormScroll({ busy = false, ...props }: FormScrollProps) {
  const isInOverlay = useContext(InOverlayContext)
  return (
    <FormBusyContext value={busy}>
      {isInOverlay ? (
        <SheetScroll {...props} />
      ) : (
        <KeyboardAvoider>
          <ScrollView automaticallyAdjustKeyboardInsets keyboardShouldPersistTaps="handled" {...props} />
        </KeyboardAvoider>
      )}
    </FormBusyContext>
  )
}

/**
 * Scroll view of a form in a sheet, which shrinks when the keyboard opens. iOS: the focused field then has to be
 * scrolled into view.
 */
function SheetScroll(props: ScrollViewProps) {
  const scroller = useRef<ScrollViewInstance>(null)
  const content = useRef<ViewInstance>(null!)
  const showField = ({ nativeEvent }: LayoutChangeEvent) => {
    const visibleHeight = nativeEvent.layout.height
    TextInput.State.currentlyFocusedInput()?.measureLayout(content.current, (_left, top, _width, height) =>
      scroller.current?.scrollTo({ y: Math.max(0, top + height + space.m - visibleHeight) }),
    )
  }
  return (
    <ScrollView
      ref={scroller}
      innerViewRef={content}
      keyboardShouldPersistTaps="handled"
      onLayout={Platform.OS === 'ios' ? showField : undefined}
      {...props}
    />
  )
}
