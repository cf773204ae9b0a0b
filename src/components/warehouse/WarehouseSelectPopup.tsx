/*
 * Loads the warehouses and lists them in a bottom sheet for selection. Loading starts on mount,
 * not on opening, and again with each `refresh`, which the parent can call through the ref and the
 * member through the retry button. A result goes to the list and to the parent's callbacks.
 * Selecting a row marks it, reports it and closes the sheet.
 */
import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState, type Ref } from 'react'
import { Dimensions, FlatList, StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'
import { errorText } from '@/utils/errors'

import { LiveRegion } from '../LiveRegion'
import { PrimaryButton } from '../PrimaryButton'
import type { PopupHandle } from '../overlays/popupHandle'
import { minListHeight } from '../overlays/scrollsAsWhole'
import { TitledSheet } from '../overlays/TitledSheet'
import { Press } from '../Press'
import { Spinner } from '../Spinner'
import { colors, radius, space, type } from '../style'
import { Txt } from '../Txt'
import type { Warehouse } from './warehouse'
import { addressLines } from './warehouseAddress'
import { WarehouseItem } from './WarehouseItem'
import { loadWarehouses } from './warehouseList'

/**
 * `refresh` loads the list again without opening or closing the sheet.
 */
export interface WarehouseSelectHandle extends PopupHandle {
  refresh: () => void
}

export interface WarehouseSelectPopupProps {
  ref?: Ref<WarehouseSelectHandle>
  onSelect?: (warehouse: Warehouse) => void
  /** Called after each load, even if the sheet is closed: screens preselect a warehouse from it. */
  onDataLoaded?: (warehouses: Warehouse[]) => void
  onError?: (error: Error) => void
  title?: string
  /** In points, already scaled. */
  height?: number | string
  /**
   * Marks a row from outside. The member's own choice replaces it until this prop changes.
   */
  selectedWarehouseCode?: string
  /**
   * Blocks selection by the row and its badge; the list can still be opened and scrolled.
   */
  disabled?: boolean
  onRequestClose?: () => void
}

/** Bottom sheet in which members select the warehouse that receives their goods. */
export function WarehouseSelectPopup({
  ref,
  onSelect,
  onDataLoaded,
  onError,
  title = $t('messages.selectShopWarehouse'),
  height = Dimensions.get('window').height - tpx(100),
  selectedWarehouseCode,
  disabled = false,
  onRequestClose,
}: WarehouseSelectPopupProps) {
  const sheet = useRef<PopupHandle>(null)
  const [warehouses, setWarehouses] = useState<Warehouse[]>([])
  // True from the start, because the load begins only after the first render. Otherwise the text
  // for an empty list would flash up.
  const [loading, setLoading] = useState(true)
  const [failure, setFailure] = useState('')
  // While this is unset no row is marked, not even a warehouse that has no code itself.
  const [chosen, setChosen] = useState(selectedWarehouseCode)
  const [lastCode, setLastCode] = useState(selectedWarehouseCode)

  // Adopts a changed prop during rendering, so no frame shows the old mark. Example: the prop is
  // 'A' and the member selects 'B'. 'B' stays marked as long as the prop remains 'A'; a change to
  // 'C' marks 'C'.
  if (lastCode !== selectedWarehouseCode) {
    setLastCode(selectedWarehouseCode)
    setChosen(selectedWarehouseCode)
  }

  // As an effect event, it calls the latest `onDataLoaded` without being a dependency of the load
  // effect. A parent that passes a new function on each render therefore doesn't cause new loads.
  const show = useEffectEvent((list: Warehouse[]) => {
    setWarehouses(list)
    onDataLoaded?.(list)
  })
  const fail = useEffectEvent((error: Error) => {
    console.warn('The warehouses failed to load:', String(error))
    // The text is kept for display in the empty list, while the parent gets the error itself.
    setFailure(errorText(error, 'warehouse.errors.fetchListFailed'))
    onError?.(error)
  })
  // The number itself has no meaning; changing it runs the load effect again.
  const [loads, setLoads] = useState(1)
  useEffect(() => {
    let isMounted = true
    loadWarehouses()
      .then(
        (list) => isMounted && show(list),
        (error) => isMounted && fail(error),
      )
      .finally(() => setLoading(false))
    // Runs on unmount and also before the next load, so the list or error of a superseded load is
    // dropped and can't overwrite a newer one.
    return () => {
      isMounted = false
    }
  }, [loads])

  // Clears the old failure, so the spinner replaces it. The rows aren't cleared and stay visible
  // until the new list arrives.
  const refresh = () => {
    setLoading(true)
    setFailure('')
    setLoads((count) => count + 1)
  }
  // With no dependencies, the handle keeps the `refresh` of the first render. That works because
  // it uses only state setters and an updater function. If it ever reads props or state, they must
  // be added to the dependencies.
  useImperativeHandle(
    ref,
    () => ({ open: () => sheet.current?.open(), close: () => sheet.current?.close(), refresh }),
    [],
  )

  // The row is marked at once, without waiting for the parent to pass the new code back.
  const select = (warehouse: Warehouse) => {
    setChosen(warehouse.warehouseCode)
    onSelect?.(warehouse)
    sheet.current?.close()
  }
  return (
    <TitledSheet
      ref={sheet}
      title={title}
      height={typeof height === 'string' ? parseInt(height, 10) : height}
      showCloseButton
      onRequestClose={onRequestClose}
    >
      <FlatList
        data={warehouses}
        keyExtractor={(warehouse, index) => String(warehouse.id ?? index)}
        showsVerticalScrollIndicator={false}
        style={minListHeight}
        contentContainerStyle={styles.list}
        renderItem={({ item }) => (
          <Row
            warehouse={item}
            selected={Boolean(chosen) && item.warehouseCode === chosen}
            disabled={disabled}
            onSelect={() => select(item)}
          />
        )}
        ListEmptyComponent={<EmptyList loading={loading} failure={failure} retry={refresh} />}
      />
    </TitledSheet>
  )
}

interface RowProps {
  warehouse: Warehouse
  selected: boolean
  disabled: boolean
  onSelect: () => void
}

/**
 * The row and its badge share `onSelect`, so a tap on either selects the warehouse. The badge adds
 * what a screen reader needs: a label with the warehouse's title and the selected state. The item
 * leaves out the note and "Copy all", whose place at the top right the badge takes.
 */
function Row({ warehouse, selected, disabled, onSelect }: RowProps) {
  const badge = $t(selected ? 'common.selected' : 'actions.select')
  return (
    <Press frame disabled={disabled} onPress={onSelect} style={[styles.row, selected && styles.selectedRow]}>
      <WarehouseItem addrInfo={warehouse} showCopyAllIcon={false} showDescription={false} />
      <Press
        label={`${badge} ${addressLines(warehouse).title}`}
        aria-selected={selected}
        disabled={disabled}
        onPress={onSelect}
        style={[styles.badge, selected && styles.selectedBadge]}
      >
        <Txt style={[styles.badgeText, selected && styles.selectedBadgeText]}>{badge}</Txt>
      </Press>
    </Press>
  )
}

/**
 * Takes the place of the rows when there are none. Loading comes first, then a failure with a
 * retry button, and otherwise the text that there are no warehouses.
 */
function EmptyList({ loading, failure, retry }: { loading: boolean; failure: string; retry: () => void }) {
  if (loading) {
    return (
      <LiveRegion style={styles.nothing}>
        <Spinner silent size="large" />
        <Txt style={styles.hint}>加载中...</Txt>
      </LiveRegion>
    )
  }
  // A load that succeeds with an empty list ends here, without a retry button.
  if (!failure) return <Txt style={[styles.nothing, styles.hint]}>暂无仓库数据</Txt>
  return (
    <LiveRegion style={styles.nothing}>
      <Txt style={styles.hint}>{failure}</Txt>
      <PrimaryButton text="重试" onPress={retry} />
    </LiveRegion>
  )
}

/**
 * `flexGrow` in `list` lets the content fill the sheet, so that `nothing` can centre itself in it.
 * The badge lies inside the row's border of 1, so its outer corner has a radius smaller by 1 to
 * follow the curve.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 1, gap: tpx(10), padding: space.l },
  row: {
    padding: space.m,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  selectedRow: { borderColor: colors.accent },
  badge: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingVertical: space.xs,
    paddingHorizontal: space.m,
    borderTopRightRadius: radius.m - 1,
    borderBottomLeftRadius: radius.m,
    backgroundColor: colors.accentSoft,
  },
  selectedBadge: { backgroundColor: colors.accent },
  badgeText: { ...type.caption, color: colors.accent },
  selectedBadgeText: { color: colors.onAccent },
  nothing: { flex: 1, minHeight: tpx(200), alignItems: 'center', justifyContent: 'center', gap: space.m },
  hint: { ...type.body, color: colors.textFaint, textAlign: 'center', textAlignVertical: 'center' },
})
