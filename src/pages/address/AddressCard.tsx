/*
 * Shows the shipping address that an order uses, or a prompt if there is none, and lets the member
 * pick another one. Both variants open the same sheet through a ref, and the sheet holds the
 * address book in its selecting mode. A tap on an address there closes the sheet and hands the
 * address to the parent. The parent owns the selection: the card keeps no copy, so what it shows
 * changes when `addressInfo` does.
 */
import { useRef } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { SimplePopupModal } from '@/components/overlays/SimplePopupModal'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { UserAddress } from '@/services/mainApi/types'

import AddressListComp from './AddressListComp'
import { placeNames, withoutChina } from './regionName'

export interface AddressCardProps {
  /** The address of the order; `{}` if there is none yet. */
  addressInfo: UserAddress
  /** Whether the default address is loading. */
  isLoading?: boolean
  /**
   * Receives the address after the sheet has been told to close. The parent has to pass it back as
   * `addressInfo`, or the card goes on showing the former one.
   */
  onSelectAddress: (address: UserAddress) => void
}

/** The shipping address of an order. A tap opens the address book to select another one. */
export function AddressCard({ addressInfo, isLoading, onSelectAddress }: AddressCardProps) {
  const sheet = useRef<PopupHandle>(null)
  // The hook renders the card again when the window changes, so the height of the sheet follows a
  // rotation or a resized window.
  const { height } = useWindowDimensions()
  const open = () => sheet.current?.open()
  const close = () => sheet.current?.close()

  return (
    <>
      {addressInfo.id ? (
        <SelectedAddress address={addressInfo} onPress={open} />
      ) : (
        <Press onPress={open} style={[styles.prompt, isLoading && styles.loading]}>
          <Picture source={loadImage('unSelectAddressBg')} fit="fill" style={styles.background} />
          <View style={styles.badge}>
            <Picture source={loadImage('addr')} tint={colors.onAccent} fit="contain" style={styles.icon} />
          </View>
          <Txt style={styles.promptText}>
            {$t(isLoading ? 'messages.loading' : 'messages.pleaseFillInTheAddress')}
          </Txt>
          <Chevron size={16} />
        </Press>
      )}
      <SimplePopupModal
        ref={sheet}
        label={$t('common.shippingAddress')}
        height={height - tpx(100)}
        borderRadius={radius.sheet}
        contentWrapperStyle={styles.sheet}
      >
        <AddressListComp
          pageStyle="modal"
          isconfirm
          onClose={close}
          onSelectAddress={(address) => {
            // Closing comes first, so that the sheet is dismissed even if the parent's handler
            // throws.
            close()
            onSelectAddress(address)
          }}
        />
      </SimplePopupModal>
    </>
  )
}

function SelectedAddress({ address, onPress }: { address: UserAddress; onPress: () => void }) {
  const { country, province, city, district, detailAddress, userRealname, userMobile, concatInfos } = address
  const region = placeNames([withoutChina(country), province, city, district]).join(' ')
  // The first contact counts, further ones are ignored. A missing or empty list gives `undefined`,
  // which selects the member's own name and number below.
  const contact = concatInfos?.[0]
  // Name and number come from the same source, even if one of them is empty, so that the card
  // can't pair one person's name with another's number. `join` turns a missing part into empty
  // text: a name without a number gives the name and a trailing space, not the word "undefined".
  const receiver = contact ? [contact.contactName, contact.contactMobile] : [userRealname, userMobile]
  return (
    <Press onPress={onPress} style={styles.card}>
      <Picture source={loadImage('selectAddressBg')} fit="fill" style={styles.background} />
      <View style={styles.lines}>
        <View style={styles.region}>
          {String(address.defaultState) === '0' ? null : (
            <View style={styles.tag}>
              <Txt style={styles.tagText}>{$t('common.defaultAddress')}</Txt>
            </View>
          )}
          <Txt style={styles.strong}>{region}</Txt>
        </View>
        <Txt style={styles.strong}>{detailAddress}</Txt>
        <Txt style={styles.receiver}>{receiver.join(' ')}</Txt>
      </View>
      <Chevron size={16} />
    </Press>
  )
}

/**
 * Both variants share this base, so their edges line up when one replaces the other. `overflow`
 * clips the background picture to the rounded corners, and `as const` keeps values such as 'row'
 * as literal types, which the style types require.
 */
const cardBase = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: space.m,
  paddingHorizontal: space.m,
  marginHorizontal: space.m,
  marginTop: space.m,
  borderRadius: radius.l,
  overflow: 'hidden',
} as const

/**
 * In the style list of the prompt, `loading` follows `prompt`, so its minimum height of 116 wins
 * over 72. `background` is taken out of the layout and is the first child, so the content is drawn
 * over it.
 */
const styles = StyleSheet.create({
  card: { ...cardBase, minHeight: tpx(116), paddingVertical: space.l },
  prompt: { ...cardBase, minHeight: tpx(72), paddingVertical: space.m },
  // Same height as an address, so that the layout doesn't shift when the default address has loaded.
  loading: { minHeight: tpx(116) },
  background: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  badge: {
    width: tpx(36),
    height: tpx(36),
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  icon: { width: tpx(20), height: tpx(20) },
  promptText: { ...type.body, flex: 1 },
  lines: { flex: 1, gap: space.xs },
  region: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  tag: { paddingHorizontal: space.xs, borderRadius: radius.s, backgroundColor: colors.accent },
  tagText: { ...type.caption, color: colors.onAccent },
  strong: { ...type.strong, flexShrink: 1 },
  receiver: { ...type.body, color: colors.textSoft },
  sheet: { paddingHorizontal: 0, paddingTop: 0, overflow: 'hidden' },
})
