import {
  Suspense,
  use,
  useLayoutEffect,
  useRef,
  useSyncExternalStore,
  type ComponentProps,
  type RefObject,
} from 'react'
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native'

import { orderCell } from './rowOrder'

const neverResolved = new Promise<null>(() => {})
/** Suspends its siblings: they stay as they are, but don't render, measure or run effects. */
const Suspended = () => use(neverResolved)

/**
 * Container of a list. Browsers hide the screens below the top one, and a list that measures itself there finds rows
 * without height and loses its scroll position. So the list is suspended while it is hidden.
 */
export function ListFrame({ children, style }: Pick<ViewProps, 'children' | 'style'>) {
  const frame = useRef<ViewInstance>(null)
  const element = () => frame.current as unknown as HTMLElement | null
  const observe = (report: () => void) => {
    const observer = new ResizeObserver(report)
    observer.observe(element()!)
    return () => observer.disconnect()
  }
  // Also checks on each render: the observer reports late, and the list may render before.
  const isHidden = useSyncExternalStore(observe, () => element()?.getClientRects().length === 0)
  return (
    <View ref={frame} style={[styles.frame, style]}>
      <Suspense>
        {isHidden ? <Suspended /> : null}
        {children}
      </Suspense>
    </View>
  )
}

/**
 * View around a row. Browsers report a new size late, when the list may have reused the view for another row. The size
 * is passed to the current row, since the list throws if a removed row reports one.
 */
export function ListCell({ onLayout, ...rest }: ComponentProps<typeof View>) {
  const row = useRef(onLayout)
  useLayoutEffect(() => {
    row.current = onLayout
  }, [onLayout])
  return <View {...rest} onLayout={(event) => row.current?.(event)} />
}

interface OrderedListCellProps extends ViewProps {
  /** Index of the row that the list shows in this view at the moment. */
  index: number
  ref: RefObject<ViewInstance | null>
}

/** `ListCell` that Tab and screen readers reach in the order of the rows, although the list reuses its views. */
export function OrderedListCell({ index, ref, ...rest }: OrderedListCellProps) {
  useLayoutEffect(() => orderCell(ref.current as unknown as Element, index), [ref, index])
  return <ListCell ref={ref} {...rest} />
}

const styles = StyleSheet.create({ frame: { flex: 1 } })
