import { Suspense, use, useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native'

const neverResolved = new Promise<null>(() => {})
/** Suspends its siblings: they stay as they are, but don't render, measure or run effects. */
const Suspended = () => use(neverResolved)

/**
 * Container of a list. Browsers hide the screens below the top one, and a list that measures itself there finds rows
 * without height and loses its scroll position. So the list is suspended while it is hidden.
 */
export function ListFrame({ children, style }: Pick<ViewProps, 'children' | 'style'>) {
  const frame = useRef<ViewInstance>(null)
  const [isSuspended, setSuspended] = useState(false)
  useLayoutEffect(() => {
    const element = frame.current as unknown as HTMLElement
    const observer = new ResizeObserver(() => {
      const hidden = element.getClientRects().length === 0
      // `flushSync`, since the list measures itself right after this callback.
      flushSync(() => setSuspended(hidden))
    })
    observer.observe(element)
    return () => observer.disconnect()
  }, [])
  return (
    <View ref={frame} style={[styles.frame, style]}>
      <Suspense>
        {isSuspended ? <Suspended /> : null}
        {children}
      </Suspense>
    </View>
  )
}

/**
 * View around a row. Browsers report a new size late, when the list may have reused the view for another row. The size
 * is passed to the current row, since the list throws if a removed row reports one.
 */
export function ListCell({ onLayout, ...rest }: ViewProps) {
  const row = useRef(onLayout)
  useLayoutEffect(() => {
    row.current = onLayout
  }, [onLayout])
  return <View {...rest} onLayout={(event) => row.current?.(event)} />
}

const styles = StyleSheet.create({ frame: { flex: 1 } })
