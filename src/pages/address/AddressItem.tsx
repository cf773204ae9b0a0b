/*
 * Renders one entry of the address book: the address with its review state, and below it a bar to
 * make it the default, edit it or delete it. A tap on the text selects the address if the list
 * allows selection and the entry isn't blocked, while the bar works independently of that. The
 * entry saves nothing itself: it reports each action through a callback and shows what `item`
 * contains. Its one piece of state is the switch position during a save.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { UserAddress } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { DefaultSwitch } from './DefaultSwitch'
import { placeNames } from './regionName'

export interface AddressItemProps {
  item: UserAddress
  /** Whether a tap selects the address. */
  isconfirm?: boolean
  selectPageStyle?: 'page' | 'modal'
  /** Whether the address can't be selected, because its review is pending or rejected. */
  disabledConfirm?: boolean
  /**
   * Called if `isconfirm` is set and `disabledConfirm` isn't; otherwise the text isn't pressable
   * at all.
   */
  onSelectAddress?: (item: UserAddress) => void
  /**
   * Whether a change of the address book is being saved. Disables the buttons, since a second change could overwrite
   * the first.
   */
  isBusy: boolean
  onUpdateItemData: (item: UserAddress) => void
  /**
   * Reports the tap without asking the member, so the receiver has to ask for confirmation.
   */
  onDelete: (item: UserAddress) => void
  /** Resolves once the list shows the saved state. */
  onIsSetDefault: (change: { checked: boolean; item: UserAddress }) => Promise<void>
}

/**
 * Text that explains why an address is blocked, or '' if there is nothing to explain. The state
 * may be a number or a string, so both checks convert it first.
 */
const reviewText = ({ auditStatus, auditRemark }: UserAddress) => {
  // Compares as a string because `Number` would turn `null` and '' into 0, and an address without
  // a review state would then count as pending.
  if (String(auditStatus) === '0') return $t('message.addressPendingReview')
  // State 2 shows the translated remark. Without a remark the lookup gets '', and the note is left
  // out if the result is empty.
  return Number(auditStatus) === 2 ? getTransfersTextByKey(auditRemark ?? '') : ''
}

export function AddressItem({
  item,
  isconfirm = false,
  selectPageStyle = 'page',
  disabledConfirm = false,
  onSelectAddress,
  isBusy,
  onUpdateItemData,
  onDelete,
  onIsSetDefault,
}: AddressItemProps) {
  /** Position of the "default" switch while the change is being saved. */
  const [pendingValue, setPendingValue] = useState<boolean>()
  const { userRealname, userMobile, country, province, city, district, detailAddress } = item
  // If this is false, the text is placed in a plain view, so the entry neither reacts to a tap nor
  // presents itself as a button.
  const canSelect = isconfirm && !disabledConfirm
  const note = reviewText(item)

  // Keeps the switch where the member put it until the list has the saved state. Without the
  // pending value, the switch would show the old state during the request. It relies on
  // `onIsSetDefault` resolving after a failure, too: a rejection would skip the reset and leave
  // the switch at a position that was not saved.
  const setDefault = async (checked: boolean) => {
    setPendingValue(checked)
    await onIsSetDefault({ checked, item })
    // From here on `item` decides again. After turning on an address with `defaultState` 0, the
    // switch shows the pending `true`, then the reloaded state: 1 keeps it on, and 0 after a
    // failed save turns it back off. The `??` at the switch lets a pending `false` win over a
    // stored 1.
    setPendingValue(undefined)
  }

  // Built once, since it goes into either a pressable or a plain wrapper. A blocked entry dims the
  // receiver and the address but not the note, which has to stay readable.
  const text = (
    <>
      <View style={[styles.receiver, disabledConfirm && styles.dimmed]}>
        <Txt style={styles.name}>{userRealname}</Txt>
        <Txt style={styles.mobile}>{userMobile}</Txt>
      </View>
      <Txt style={[styles.address, disabledConfirm && styles.dimmed]}>
        {placeNames([country, province, city, district, detailAddress]).join(' ')}
      </Txt>
      {note ? <Txt style={styles.note}>{note}</Txt> : null}
    </>
  )
  return (
    <View style={[styles.card, selectPageStyle === 'modal' && styles.cardInSheet]}>
      {canSelect ? (
        <Press onPress={() => onSelectAddress?.(item)} style={styles.text}>
          {text}
        </Press>
      ) : (
        <View style={styles.text}>{text}</View>
      )}
      {disabledConfirm && item.auditStatusName ? (
        <View style={styles.tag}>
          <Txt style={styles.tagText}>{getTransfersTextByKey(item.auditStatusName)}</Txt>
        </View>
      ) : null}
      <View style={styles.bar}>
        <Txt style={styles.barText}>{$t('common.defaultAddress')}</Txt>
        <DefaultSwitch
          label={`${$t('common.defaultAddress')} ${userRealname}`}
          value={pendingValue ?? Number(item.defaultState) === 1}
          disabled={isBusy}
          onChange={setDefault}
        />
        <View style={styles.buttons}>
          <IconButton
            icon="edit"
            label={$t('editAddress.title')}
            disabled={isBusy}
            onPress={() => onUpdateItemData(item)}
          />
          <IconButton
            icon="delete"
            label={$t('actions.delete')}
            disabled={isBusy}
            onPress={() => onDelete(item)}
          />
        </View>
      </View>
    </View>
  )
}

interface IconButtonProps {
  icon: string
  label: string
  disabled: boolean
  onPress: () => void
}

/**
 * The button has no visible text, so `label` is handed to `Press` with the other props to name it.
 */
const IconButton = ({ icon, ...button }: IconButtonProps) => (
  <Press {...button} style={styles.iconButton}>
    <Picture source={loadImage(icon)} tint={colors.textSoft} fit="contain" style={styles.icon} />
  </Press>
)

/**
 * Also used for the negative margin of `buttons`. For example, an icon of 18 centred in a target
 * of 44 has 13 of empty space on each side, and a margin of -13 moves the picture itself to the
 * edge.
 */
const iconSize = tpx(18)
const styles = StyleSheet.create({
  card: {
    marginHorizontal: space.m,
    marginTop: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    overflow: 'hidden',
    ...shadow.card,
  },
  cardInSheet: { borderWidth: 1, borderColor: colors.line },
  text: { gap: space.xs, padding: space.l, paddingBottom: space.m },
  dimmed: { opacity: 0.5 },
  receiver: { flexDirection: 'row', alignItems: 'baseline', gap: space.s, paddingRight: tpx(80) },
  name: { ...type.subtitle, flexShrink: 1 },
  mobile: { ...type.body, color: colors.textSoft },
  address: type.body,
  note: { ...type.caption, color: colors.danger },
  tag: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    borderBottomLeftRadius: radius.l,
    backgroundColor: colors.warningSoft,
  },
  tagText: { ...type.caption, color: colors.warning },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touchTarget,
    marginHorizontal: space.l,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  barText: { ...type.caption, color: colors.textSoft },
  // Aligns the last icon, not its larger touch target, with the end of the line above.
  buttons: {
    flex: 1,
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: space.s,
    marginRight: (iconSize - touchTarget) / 2,
  },
  iconButton: { width: touchTarget, height: touchTarget, alignItems: 'center', justifyContent: 'center' },
  icon: { width: iconSize, height: iconSize },
})
