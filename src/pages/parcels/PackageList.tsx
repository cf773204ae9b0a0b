/*
 * Shows the member's parcels as a paged list with tabs, search, a warehouse choice, a day filter
 * and a selection footer. List state lives in useSelectionList; this screen gives it the fetcher
 * and the first tab, then passes its values and callbacks to the header, tabs, list and footer.
 * The filter dialog is driven through a ref, and its result flows back into the same hook through
 * setFilter. Rows share one selection object, which the footer also works on.
 */
import { useRef } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { PagedList } from '@/components/lists/PagedList'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Tip } from '@/components/Tip'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage, PackageImage } from '@/services/mainApi/types'
import { transferKeysConfigToSetMap } from '@/services/translation'
import { haveTokenToNav } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { DeclarationStyleItem } from './DeclarationStyleItem'
import { isInStorage } from './model'
import { PackageFilterPanel, type PackageFilterHandle } from './PackageFilterPanel'
import { parcelTabOptions, parcelTabs } from './parcelTabs'
import { useIsPicked, type ParcelSelection } from './selection'
import { SelectionFooter } from './SelectionFooter'
import { SelectionHeader } from './SelectionHeader'
import { useSelectionList } from './useSelectionList'

/**
 * Waits for the page, then passes the whole response through the translation step, whose config
 * names the warehouseName field of the rows under data.list. A failed request rejects before that
 * step and reaches the caller. Being declared outside the component, the function keeps one
 * identity across renders.
 */
const fetchParcels = async (query: Record<string, unknown>) =>
  transferKeysConfigToSetMap(
    { transferKeysConfig: [['data.list', 'warehouseName']], isSystemText: 1 },
    await mainApi.getPackageList(query),
  )

interface PackageListProps {
  /**
   * Either flag shows the back button, but only isPage also marks the footer as the lowest element
   * on the screen.
   */
  isPage?: boolean
  isBack?: boolean
  /**
   * Optional at each level, so the list also works without a route; the first tab is then left
   * undefined.
   */
  route?: { params?: { currentStatus?: string } }
}

/** The member's parcels at the warehouses and on their way there. */
export default function PackageList({ isPage = false, isBack = false, route }: PackageListProps) {
  // Used by the header to open the dialog and by the tip to lift the filter. The panel must stay
  // mounted in the tree below, even while hidden, or both calls would silently do nothing.
  const filterPanel = useRef<PackageFilterHandle>(null)
  // Comes from the route as a plain string, so it is matched against the known tabs below and not
  // used as a tab itself.
  const wantedTab = route?.params?.currentStatus
  // Holds the list's state. The tab may arrive plain or percent-encoded: a tab 'a b' is found by
  // 'a b' and by 'a%20b', and the known value 'a b' is used in both cases. An unknown value gives
  // undefined.
  const parcels = useSelectionList<MemberPackage>({
    fetchPage: fetchParcels,
    // The hook allows a row to hold several parcels; here each row is itself one parcel, hence the
    // array of one.
    parcelsOf: (row) => [row],
    firstTab: parcelTabs.find((tab) => tab === wantedTab || encodeURIComponent(tab) === wantedTab),
  })
  // photos is looked up by the parcel's first waybill number. A parcel without a number falls back
  // to the empty key, and a row whose key has no entry gets undefined, which ParcelRow accepts.
  const { counts, filter, photos, selection } = parcels
  // Adds just these two counts. With 3 not arrived and 5 arrived the title ends in (8); a sum of 0
  // is falsy, so the title then shows no brackets.
  const total = counts.notArrived + counts.arrived
  // The navigation is passed as a callback, leaving it to haveTokenToNav whether it runs.
  const addParcels = () => haveTokenToNav(() => navigationService.navigate('ForecastMultiple'))

  return (
    <View style={styles.screen}>
      <SelectionHeader
        title={$t('text.package') + (total ? `(${total})` : '')}
        hasBack={isPage || isBack}
        isFiltered={Boolean(filter.filterText)}
        onFilter={() => filterPanel.current?.openFilterShow()}
        warehouse={parcels.warehouse?.label ?? $t('text.allWarehouse')}
        onWarehouse={parcels.chooseWarehouse}
        keyword={parcels.keyword}
        onSearch={parcels.setKeyword}
      />
      <View style={styles.tabs}>
        <BarTab
          type="outline"
          activeColor={colors.accent}
          defaultTextColor={colors.textSoft}
          options={parcelTabOptions(counts)}
          current={parcels.tab}
          onCurrentChange={parcels.chooseTab}
          containerStyle={styles.tabStrip}
          barItemStyle={() => styles.tab}
          barItemTextStyle={() => styles.tabText}
        />
        <Press onPress={addParcels} style={styles.add}>
          <Picture
            source={loadImage('plusCircle')}
            fit="contain"
            tint={colors.onAccent}
            style={styles.plus}
          />
          <Txt style={styles.addText}>{$t('actions.addPackage')}</Txt>
        </Press>
      </View>
      {filter.filterText ? (
        <View style={styles.filter}>
          <Tip close text={filter.filterText} onClose={() => filterPanel.current?.handleClearClick()} />
        </View>
      ) : null}
      <PagedList
        list={parcels.list}
        keyOf={(parcel) => `${parcel.id}-${parcel.firstWaybillNo}`}
        renderRow={(parcel) => (
          <ParcelRow parcel={parcel} photos={photos[parcel.firstWaybillNo ?? '']} selection={selection} />
        )}
        empty={<Empty iconType="express" tipText={!parcels.list.failed && $t('messages.noData')} />}
        onRefresh={parcels.onRefresh}
      />
      <SelectionFooter
        selection={selection}
        onSelectAll={parcels.selectAll}
        onSubmit={parcels.submit}
        isLowest={isPage}
      />
      <PackageFilterPanel ref={filterPanel} onSureToSearch={parcels.setFilter} />
    </View>
  )
}

interface ParcelRowProps {
  parcel: MemberPackage
  photos?: PackageImage[]
  selection: ParcelSelection
}

/**
 * A component of its own because useIsPicked is a hook and can't be called inside the list's
 * renderRow callback.
 */
function ParcelRow({ parcel, photos, selection }: ParcelRowProps) {
  const checked = useIsPicked(selection, parcel)
  const toggle = () => {
    // Removal is tested first and without a storage check, so a picked parcel can be dropped
    // whatever its state. Only adding requires the parcel to be in storage; a tap on an unpicked
    // parcel elsewhere does nothing.
    if (checked) selection.remove([parcel])
    else if (isInStorage(parcel)) selection.add([parcel])
  }
  return <DeclarationStyleItem itemData={parcel} checked={checked} onRadioClick={toggle} imgPaths={photos} />
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  tabs: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingBottom: space.xs,
    backgroundColor: colors.surface,
  },
  tabStrip: { flex: 1, width: 'auto' },
  tab: { height: tpx(32), borderRadius: radius.pill, paddingHorizontal: tpx(10) },
  tabText: { fontSize: tpx(13) },
  add: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    height: tpx(32),
    paddingHorizontal: tpx(10),
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  plus: { width: tpx(14), height: tpx(14) },
  addText: { fontSize: tpx(13), fontWeight: '600', color: colors.onAccent },
  filter: { alignItems: 'center', paddingTop: space.s },
})
