import { Suspense, use, useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { StyleSheet, View, type ViewProps } from 'react-native'

const never = new Promise<null>(() => {})
/** Keeps what stands beside it as it is: nothing is drawn or measured, and no effect runs again afterwards. */
const Rest = () => use(never)

/**
 * The room of a list on the screen. A page hides the screens beneath the top one, and a list that measures itself
 * there finds rows without height and forgets how far the member had scrolled. So it rests until it is seen again.
 */
export function ListFrame({ children, style }: Pick<ViewProps, 'children' | 'style'>) {
  const frame = useRef<View>(null)
  const [resting, setResting] = useState(false)
  useLayoutEffect(() => {
    const element = frame.current as unknown as HTMLElement
    const observer = new ResizeObserver(() => {
      const hidden = element.getClientRects().length === 0
      // At once: the list's own measuring comes right after this.
      flushSync(() => setResting(hidden))
    })
    observer.observe(element)
    return () => observer.disconnect()
  }, [])
  return (
    <View ref={frame} style={[styles.frame, style]}>
      <Suspense>
        {resting ? <Rest /> : null}
        {children}
      </Suspense>
    </View>
  )
}

/**
 * The view of a row. A page tells a new size a moment late, and by then the list may have given the view to another
 * row. So the size goes to the row that is there now: asked for one that is gone, the list fails.
 */
export function ListCell({ onLayout, ...rest }: ViewProps) {
  const row = useRef(onLayout)
  useLayoutEffect(() => {
    row.current = onLayout
  }, [onLayout])
  return <View {...rest} onLayout={(event) => row.current?.(event)} />
}

const styles = StyleSheet.create({ frame: { flex: 1 } })
