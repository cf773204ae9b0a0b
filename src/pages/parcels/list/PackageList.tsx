/*
 * Lists parcels as cards under status tabs and lets the user pick those that are in storage.
 * `useSelectionList` supplies the rows, counts, photos and selection, and `SelectionScreen` lays
 * them out around the tabs given here. A press on a card's checkbox goes to `ParcelRow`, which
 * changes the shared selection or explains why it can't. A button next to the tabs leads to the
 * screen for adding parcels.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberPackage, PackageImage } from '@/services/mainApi/types'
import type { RequestOptions } from '@/services/operation'
import { transferKeysConfigToSetMap } from '@/services/translation'
import { showToast } from '@/utils/messages'
import { haveTokenToNav } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { DeclarationStyleItem } from './DeclarationStyleItem'
import { isInStorage } from '../model'
import { parcelTabOptions, parcelTabs } from './parcelTabs'
import { useIsPicked, type ParcelSelection } from './selection'
import { SelectionScreen } from './SelectionScreen'
import { useSelectionList } from './useSelectionList'

/**
 * Has the warehouse name of the rows in `data.list` translated before the list gets them.
 */
const fetchParcels = async (query: Record<string, unknown>, options?: RequestOptions) =>
  transferKeysConfigToSetMap(
    { transferKeysConfig: [['data.list', 'warehouseName']], isSystemText: 1 },
    await mainApi.getPackageList(query, options),
  )

/**
 * The screen props are partial because `PackageManage` renders this component without a route.
 */
interface PackageListProps extends Partial<ScreenProps<'PackageList'>> {
  isPage?: boolean
  isBack?: boolean
}

/** List of the member's parcels, both in transit and in the warehouse. */
export default function PackageList({ isPage = false, isBack = false, route }: PackageListProps) {
  // Undefined without a route or parameter. The search in `parcelTabs` below also turns an unknown
  // value into undefined, so a route can't select a tab that doesn't exist.
  const requestedTab = route?.params?.currentStatus
  const parcels = useSelectionList<MemberPackage>({
    fetchPage: fetchParcels,
    // A row is itself a parcel here, unlike in the list of purchase orders, where a row can hold
    // several.
    parcelsOf: (row) => [row],
    firstTab: parcelTabs.find((tab) => tab === requestedTab),
  })
  // `photos` is looked up by the first waybill number. A parcel without an entry gives undefined,
  // and the card then falls back to the photos in the parcel's record.
  const { photos, selection } = parcels
  // The navigation is passed as a callback, so `haveTokenToNav` decides whether it takes place.
  const addParcels = () => haveTokenToNav(() => navigationService.navigate('ForecastMultiple'))

  // Either flag gives the screen a back button, but `isLowest` depends on `isPage` alone. The row
  // key joins the id and the first waybill number, so rows that share one of them still differ.
  return (
    <SelectionScreen
      title={$t('text.package')}
      hasBack={isPage || isBack}
      isLowest={isPage}
      parcels={parcels}
      tabs={
        <View style={styles.tabs}>
          <BarTab
            type="outline"
            activeColor={colors.accent}
            defaultTextColor={colors.textSoft}
            options={parcelTabOptions(parcels.counts)}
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
      }
      keyOf={(parcel) => `${parcel.id}-${parcel.firstWaybillNo}`}
      renderRow={(parcel) => (
        <ParcelRow parcel={parcel} photos={photos[parcel.firstWaybillNo ?? '']} selection={selection} />
      )}
    />
  )
}

/**
 * `photos` may be undefined while `selection` is required, since the row both reads and changes
 * it.
 */
interface ParcelRowProps {
  parcel: MemberPackage
  photos?: PackageImage[]
  selection: ParcelSelection
}

/**
 * A component rather than inline code in `renderRow`, because `useIsPicked` is a hook and needs a
 * component of its own per row.
 */
function ParcelRow({ parcel, photos, selection }: ParcelRowProps) {
  const checked = useIsPicked(selection, parcel)
  // Deselecting comes first and has no storage check, so a picked parcel can be removed even if
  // its state has changed since. Adding requires that it is in storage; otherwise a toast appears
  // and the selection stays the same.
  const toggle = () => {
    if (checked) selection.remove([parcel])
    else if (isInStorage(parcel)) selection.add([parcel])
    else showToast($t('text.cannotSelectCurrentPackage'))
  }
  return <DeclarationStyleItem itemData={parcel} checked={checked} onRadioClick={toggle} imgPaths={photos} />
}

/**
 * `tabStrip` takes the width that the add button leaves. Tabs and button have the same height, so
 * change them together.
 */
const styles = StyleSheet.create({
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
})
