/*
 * Shows the first parcel of an order as a card and, if there are more, a button with their number
 * that opens a sheet with the complete list. The component holds no open state of its own: the
 * button calls the popup's handle through a ref. Page and sheet draw their parcels with the same
 * card component.
 */
import { useRef } from 'react'
import { FlatList, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { SimplePopupModal } from '@/components/overlays/SimplePopupModal'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { DeclarationStyleItem } from '@/pages/parcels/list/DeclarationStyleItem'
import type { MemberPackage } from '@/services/mainApi/types'

/** The first parcel of an order, with a sheet that lists all of them. */
export function OrderParcels({ parcels }: { parcels: MemberPackage[] }) {
  const sheet = useRef<PopupHandle>(null)
  // The ref is created above this return because hooks have to run on every render in the same
  // order. Past this point parcels[0] exists.
  if (!parcels.length) return null
  // Used twice: with three parcels the button reads this title followed by (3), while the sheet
  // gets it without the number.
  const title = $t('parcelOrderDetail.viewAllPackages')
  return (
    <View style={styles.parcels}>
      <ParcelCard parcel={parcels[0]} />
      {parcels.length > 1 ? (
        <Press onPress={() => sheet.current?.open()} style={styles.all}>
          <Txt style={styles.allText}>{`${title}(${parcels.length})`}</Txt>
        </Press>
      ) : null}
      <SimplePopupModal
        ref={sheet}
        height={tpx(600)}
        borderRadius={radius.sheet}
        backgroundColor={colors.page}
        contentWrapperStyle={styles.sheet}
        label={title}
      >
        <FlatList
          data={parcels}
          keyExtractor={(_, index) => String(index)}
          renderItem={({ item }) => <ParcelCard parcel={item} />}
          initialNumToRender={5}
          windowSize={5}
          contentContainerStyle={styles.list}
        />
      </SimplePopupModal>
    </View>
  )
}

/**
 * A switch changed here affects both the card on the page and the rows of the sheet.
 */
const ParcelCard = ({ parcel }: { parcel: MemberPackage }) => (
  <DeclarationStyleItem
    itemData={parcel}
    isFixedFirstPackageNo
    hiddenState
    disabledOpenDetail
    isCanChecked={false}
  />
)

const styles = StyleSheet.create({
  // Compensates the margins that the cards have for full-width lists.
  parcels: { marginHorizontal: -space.m, marginTop: -space.m },
  all: { minHeight: touchTarget, marginBottom: -space.m, alignItems: 'center', justifyContent: 'center' },
  allText: { ...type.body, color: colors.accent },
  sheet: { paddingTop: 0, paddingHorizontal: 0 },
  list: { paddingBottom: space.xl },
})
