/*
 * Arranges header, tabs, paged list, footer and filter panel into one screen and connects them to
 * a single list object. That object supplies the data and the handlers, while this component keeps
 * only a ref to the filter panel. Header and filter tip send their commands to the panel through
 * the ref, and the panel hands a chosen filter back through `setFilter`.
 */
import { useRef, type ReactElement } from 'react'
import { StyleSheet, View } from 'react-native'

import { Empty } from '@/components/Empty'
import { PagedList, type PagedListProps } from '@/components/lists/PagedList'
import { aboveStickyFooter, minListHeight, scrollsAsWhole } from '@/components/overlays/scrollsAsWhole'
import { colors, space } from '@/components/style'
import { Tip } from '@/components/Tip'
import { useViewport } from '@/components/useViewport'
import { $t } from '@/i18n/language'

import { PackageFilterPanel, type PackageFilterHandle } from './PackageFilterPanel'
import { SelectionFooter } from './SelectionFooter'
import { SelectionHeader } from './SelectionHeader'
import type { SelectionList } from './useSelectionList'

/**
 * Row stays generic: the screen never looks into a row, but passes `renderRow` and `keyOf` on to
 * the list.
 */
interface SelectionScreenProps<Row> extends Pick<PagedListProps<Row>, 'renderRow' | 'keyOf'> {
  title: string
  hasBack: boolean
  /** Whether the list reaches the bottom of the screen, without a tab bar below. */
  isLowest: boolean
  parcels: SelectionList<Row>
  /**
   * Rendered between the header and the list. The caller builds the element and handles its
   * presses.
   */
  tabs: ReactElement
}

/** Layout of the screens on which members select parcels for a shipping order. */
export function SelectionScreen<Row>({
  title,
  hasBack,
  isLowest,
  parcels,
  tabs,
  ...rows
}: SelectionScreenProps<Row>) {
  // Null until the panel has mounted, hence the optional calls. The panel must remain rendered,
  // even while closed, or the filter button and the tip's close button would do nothing.
  const filterPanel = useRef<PackageFilterHandle>(null)
  const { counts, filter, list, selection } = parcels
  // On a low viewport the styles let the page scroll as a whole. The footer reads the same flag
  // for its own style, so both have to change together.
  const { isLow } = useViewport()
  // Counts both groups, whichever tab is open: 3 not arrived and 5 arrived add "(8)" to the title.
  // A total of 0 adds nothing.
  const total = counts.notArrived + counts.arrived
  return (
    <View style={[styles.screen, isLow && [scrollsAsWhole, aboveStickyFooter]]}>
      <SelectionHeader
        title={title + (total ? `(${total})` : '')}
        hasBack={hasBack}
        isFiltered={Boolean(filter.filterText)}
        onFilter={() => filterPanel.current?.openFilterShow()}
        warehouse={parcels.warehouse?.label ?? $t('text.allWarehouse')}
        onWarehouse={parcels.chooseWarehouse}
        keyword={parcels.keyword}
        onSearch={parcels.setKeyword}
      />
      {tabs}
      {filter.filterText ? (
        <View style={styles.filter}>
          <Tip close text={filter.filterText} onClose={() => filterPanel.current?.handleClearClick()} />
        </View>
      ) : null}
      <PagedList
        list={list}
        empty={<Empty iconType="express" tipText={$t('messages.noData')} />}
        onRefresh={parcels.onRefresh}
        style={minListHeight}
        {...rows}
      />
      <SelectionFooter
        selection={selection}
        onSelectAll={parcels.selectAll}
        onSubmit={parcels.submit}
        isLowest={isLowest}
      />
      <PackageFilterPanel ref={filterPanel} onSureToSearch={parcels.setFilter} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  filter: { alignItems: 'center', paddingTop: space.s },
})
