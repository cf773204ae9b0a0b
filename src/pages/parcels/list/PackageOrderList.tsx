/*
 * Lists purchase orders from the mall and lets the user pick the parcels inside them. It uses the
 * same selection hook and screen as the parcel list, but a row here is an order that can hold
 * several parcels. `OrderRow` links the card of an order to the shared selection, in both
 * directions.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { colors, space } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { $t, checkIsLargeLanguage } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { PackageTbOrder } from '@/services/mallApi/types'

import type { PhotoBook } from '../model'
import { parcelTabOptions } from './parcelTabs'
import { usePicked, type ParcelSelection } from './selection'
import { SelectionScreen } from './SelectionScreen'
import { TbDeclarationStyleItem } from './TbDeclarationStyleItem'
import { useSelectionList } from './useSelectionList'

/** List of purchase orders, each with the parcels in which its goods arrive. */
export default function PackageOrderList({ isBack = false }: { isBack?: boolean }) {
  const parcels = useSelectionList<PackageTbOrder>({
    // To load the orders of all warehouses, the request must not contain `warehouseCode`.
    fetchPage: ({ warehouseCode, ...query }, options) =>
      mallApi.getPackageTbOrderList(warehouseCode ? { ...query, warehouseCode } : query, options),
    // Tells the hook which parcels belong to a row. An order without parcels yields an empty list.
    parcelsOf: (order) => order.qzOrderPackageRespDTOList ?? [],
  })
  const { counts, list, photos, selection } = parcels
  // Languages that `checkIsLargeLanguage` reports get smaller text, since the tabs have a fixed
  // width.
  const fontSize = tpx(checkIsLargeLanguage() ? 12 : 15)
  // The two flags are opposites: with a back button, the screen isn't the lowest one. While the
  // list is loading, the tabs ignore touches, so the user can't switch during a request.
  return (
    <SelectionScreen
      title={$t('text.buyOrderPackage')}
      hasBack={isBack}
      isLowest={!isBack}
      parcels={parcels}
      tabs={
        <View collapsable={false} style={[styles.tabs, list.loading && styles.waiting]}>
          <BarTab
            type="line"
            options={parcelTabOptions(counts)}
            current={parcels.tab}
            onCurrentChange={parcels.chooseTab}
            lineUnderlineColor={colors.accent}
            lineUnderlineWidth={0.3}
            barItemStyle={() => styles.tab}
            barItemTextStyle={(isCurrent) => [{ fontSize }, isCurrent ? styles.currentTab : styles.otherTab]}
          />
        </View>
      }
      renderRow={(order) => <OrderRow order={order} photos={photos} selection={selection} />}
    />
  )
}

/**
 * `photos` is the whole book, not one parcel's photos, because an order may need several entries.
 */
interface OrderRowProps {
  order: PackageTbOrder
  photos: PhotoBook
  selection: ParcelSelection
}

/**
 * A component of its own because `usePicked` is a hook.
 */
function OrderRow({ order, photos, selection }: OrderRowProps) {
  // The card gets all picked parcels and reports changes as a group with a direction, so one press
  // can add or remove several.
  const { parcels } = usePicked(selection)
  return (
    <TbDeclarationStyleItem
      item={order}
      selectedPackageIdsMap={parcels}
      firstWaybillNoImageListDataMap={photos}
      onPackageSelect={(packages, isAdded) =>
        isAdded ? selection.add(packages) : selection.remove(packages)
      }
    />
  )
}

/**
 * `waiting` blocks touches without changing the look of the tabs.
 */
const styles = StyleSheet.create({
  tabs: { paddingHorizontal: space.s, paddingBottom: space.xs, backgroundColor: colors.surface },
  waiting: { pointerEvents: 'none' },
  tab: { width: tpx(106), height: tpx(32) },
  currentTab: { fontWeight: '700', color: colors.accent },
  otherTab: { color: '#000' },
})
