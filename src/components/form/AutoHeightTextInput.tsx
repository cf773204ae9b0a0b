/*
 * Multi-line text field whose height follows its content between `minHeight` and `maxHeight`. In
 * browsers it measures the text area itself after typing and after a change of `value`; on native
 * it relies on the reported content size. Both ways end in `applyHeight`, which stores the height
 * and tells the caller.
 */
import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState, type Ref } from 'react'
import { Platform, StyleSheet, type TextInputInstance, type TextInputProps } from 'react-native'

import { tpx } from '@/base/scale'

import { TxtInput } from '../TxtInput'

export interface AutoHeightTextInputHandle {
  focus: () => void
  blur: () => void
  clear: () => void
  isFocused: () => boolean
  getHeight: () => number
}

export interface AutoHeightTextInputProps extends Omit<TextInputProps, 'ref'> {
  ref?: Ref<AutoHeightTextInputHandle>
  label?: string
  minLines?: number
  lineHeight?: number
  minHeight?: number
  maxHeight?: number
  autoHeight?: boolean
  /**
   * Called when the height changes, but not for the initial height.
   */
  onHeightChange?: (height: number) => void
}

const isWeb = Platform.OS === 'web'

export function AutoHeightTextInput({
  ref,
  minLines = 1,
  lineHeight = tpx(20),
  minHeight = tpx(20),
  maxHeight = tpx(200),
  autoHeight = true,
  onHeightChange,
  onContentSizeChange,
  onChangeText,
  style,
  ...props
}: AutoHeightTextInputProps) {
  // Room for `minLines` lines, for instance 3 × 20 = 60 even if `minHeight` is 20. The initial
  // height is this one, capped at `maxHeight`.
  const emptyHeight = Math.max(minHeight, lineHeight * minLines)
  const [height, setHeight] = useState(Math.min(emptyHeight, maxHeight))
  const field = useRef<TextInputInstance>(null)

  // Has no dependency list, so the handle is renewed with each render and `getHeight` returns the
  // current height.
  useImperativeHandle(ref, () => ({
    focus: () => field.current?.focus(),
    blur: () => field.current?.blur(),
    clear: () => field.current?.clear(),
    isFocused: () => field.current?.isFocused() ?? false,
    getHeight: () => height,
  }))

  const applyHeight = (next: number) => {
    // Without this check, the caller would be told the same height again at each key.
    if (next === height) return
    setHeight(next)
    onHeightChange?.(next)
  }
  // With limits of 20 and 200, a content height of 10 gives 20 and 250 gives 200.
  const fit = (content: number) => applyHeight(Math.min(Math.max(content, minHeight), maxHeight))

  // Measures the content: browsers report its height only while the member types, and never when it shrinks.
  const measure = () => {
    const area = field.current as unknown as HTMLTextAreaElement | null
    if (!area) return
    // `scrollHeight` is never less than the element's own height, so a field that should shrink
    // must be collapsed first. The former inline styles are put back at once, before the browser
    // paints.
    const { height: shownHeight, minHeight: leastHeight } = area.style
    Object.assign(area.style, { height: '0px', minHeight: '0px' })
    const content = area.scrollHeight
    Object.assign(area.style, { height: shownHeight, minHeight: leastHeight })
    // An empty field must fit its placeholder.
    fit(area.value ? content : Math.max(content, emptyHeight))
  }
  // An effect event sees the latest props and height without being a dependency, so the effect
  // runs only for a new value or a changed `autoHeight`.
  const measureValue = useEffectEvent(measure)
  // A layout effect sets the height before the browser paints, so the old height doesn't flash up.
  useLayoutEffect(() => {
    if (isWeb && autoHeight) measureValue()
  }, [props.value, autoHeight])

  // Native: without a fixed height, an empty field fits its placeholder by itself.
  const heightStyle = isWeb
    ? { height, minHeight, maxHeight }
    : { minHeight: Math.min(height, maxHeight), maxHeight }
  return (
    <TxtInput
      ref={field}
      multiline
      scrollEnabled={false}
      textAlignVertical="top"
      onContentSizeChange={(event) => {
        if (autoHeight && !isWeb) fit(event.nativeEvent.contentSize.height)
        onContentSizeChange?.(event)
      }}
      onChangeText={(text) => {
        onChangeText?.(text)
        // Needed besides the effect: without a `value` prop, typing doesn't run the effect. On
        // native, blank text goes straight back to the empty height.
        if (autoHeight && isWeb) measure()
        else if (autoHeight && !text.trim()) applyHeight(emptyHeight)
      }}
      style={[styles.field, autoHeight && heightStyle, { lineHeight }, style]}
      {...props}
    />
  )
}

const styles = StyleSheet.create({
  field: { paddingTop: 0, fontSize: tpx(14), color: '#000', minHeight: tpx(20) },
})
