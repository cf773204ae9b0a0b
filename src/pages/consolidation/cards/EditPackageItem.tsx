/*
 * Draws one parcel with two buttons laid over its top right corner: one passes the parcel to
 * `openParcelDetail`, the other reports the row's index to the parent. It keeps no state and
 * removes nothing itself, so the parent decides what a deletion does.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space } from '@/components/style'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { DeclarationStyleItem } from '@/pages/parcels/list/DeclarationStyleItem'
import { openParcelDetail } from '@/pages/parcels/model'
import type { MemberPackage } from '@/services/mainApi/types'

interface EditPackageItemProps {
  item: MemberPackage
  /**
   * Position in the parent's array, not an id. It comes back unchanged through `onDeleteClick`, so
   * it is valid only for the current order of that array.
   */
  idx: number
  onDeleteClick: (idx: number) => void
}

/** A parcel of the order, with buttons to edit its goods and to remove it. */
export const EditPackageItem = ({ item, idx, onDeleteClick }: EditPackageItemProps) => (
  <View>
    <DeclarationStyleItem itemData={item} hiddenState isCanChecked={false} />
    <View style={styles.actions}>
      <Press small label={$t('text.modify')} onPress={() => openParcelDetail(item)}>
        <Picture source={loadImage('edit')} tint={colors.textSoft} fit="contain" style={styles.icon} />
      </Press>
      <Press small label={$t('actions.delete')} onPress={() => onDeleteClick(idx)}>
        <Picture source={loadImage('delete')} tint={colors.danger} fit="contain" style={styles.icon} />
      </Press>
    </View>
  </View>
)

/**
 * The buttons are positioned absolutely: they take no space in the layout and are drawn over the
 * parcel, which comes first.
 */
const styles = StyleSheet.create({
  actions: {
    position: 'absolute',
    top: space.xl,
    right: space.xl,
    flexDirection: 'row',
    gap: space.xl,
  },
  icon: { width: tpx(18), height: tpx(18) },
})
