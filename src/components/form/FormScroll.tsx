import { useContext, useRef } from 'react'
import {
  Platform,
  ScrollView,
  TextInput,
  View,
  type LayoutChangeEvent,
  type ScrollViewProps,
} from 'react-native'

import { InOverlayContext } from '../overlays/InOverlayContext'
import { space } from '../style'
import { FormBusyContext } from './FormBusyContext'
import { KeyboardAvoider } from './KeyboardAvoider'

interface FormScrollProps extends ScrollViewProps {
  /** The form is being sent. Until that has ended, nothing in it can be changed. */
  busy?: boolean
}

/** The scrolling part of a form: the field that the member types in stays above the keyboard. */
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

/** A sheet gets lower for the keyboard. On iPhones the field would stay where it was, which may now be out of sight. */
function SheetScroll(props: ScrollViewProps) {
  const list = useRef<ScrollView>(null)
  const content = useRef<View>(null!)
  const showField = ({ nativeEvent }: LayoutChangeEvent) => {
    const seen = nativeEvent.layout.height
    TextInput.State.currentlyFocusedInput()?.measureLayout(content.current, (_left, top, _width, height) =>
      list.current?.scrollTo({ y: Math.max(0, top + height + space.m - seen) }),
    )
  }
  return (
    <ScrollView
      ref={list}
      innerViewRef={content}
      keyboardShouldPersistTaps="handled"
      onLayout={Platform.OS === 'ios' ? showField : undefined}
      {...props}
    />
  )
}
