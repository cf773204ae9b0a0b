import {
  createContext,
  Suspense,
  use,
  useLayoutEffect,
  useRef,
  useSyncExternalStore,
  type RefObject,
} from 'react'
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native'

import type { ListFrameProps } from './listFrameProps'
import { sortCells } from './rowOrder'

const neverResolved = new Promise<null>(() => {})
/** Suspends its siblings: they stay as they are, but don't render, measure or run effects. */
const Suspended = () => use(neverResolved)

const OrderedRowsContext = createContext(Infinity)

/**
 * Container of a list. Browsers hide the screens below the top one, and a list that measures itself there finds rows
 * without height and loses its scroll position. So the list is suspended while it is hidden.
 */
export function ListFrame({ children, style, orderedRows = Infinity }: ListFrameProps) {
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
        <OrderedRowsContext value={orderedRows}>{children}</OrderedRowsContext>
      </Suspense>
    </View>
  )
}

interface ListCellProps extends ViewProps {
  /** Index of the row that the list shows in this view at the moment. */
  index: number
  ref: RefObject<ViewInstance | null>
}

/**
 * View around a row. The list reuses its views in any order, but Tab and screen readers follow the order of the DOM: so
 * the views are sorted. They are positioned absolutely, so nothing moves on the screen.
 */
export function ListCell({ index, ref, onLayout, ...rest }: ListCellProps) {
  const order = Math.min(index, use(OrderedRowsContext))
  useLayoutEffect(() => sortCells((ref.current as unknown as Element).parentElement!), [ref, order])

  // Browsers report a new size late, when the list may have reused the view for another row. The size is passed to the
  // current row, since the list throws if a removed row reports one.
  const row = useRef(onLayout)
  useLayoutEffect(() => {
    row.current = onLayout
  }, [onLayout])
  const data: object = { dataSet: { row: order } }
  return <View ref={ref} {...rest} {...data} onLayout={(event) => row.current?.(event)} />
}

const styles = StyleSheet.create({ frame: { flex: 1 } })
