/*
 * Shows the address book as a screen or in a sheet, and carries out the changes that its rows
 * report. The tab and the name searched for form the query, and a change of either loads the list
 * again. Default changes, deletions and edits go through one busy runner, whose flag disables the
 * buttons of the rows. After a change the list is fetched again instead of being patched locally,
 * so it shows what the back end stored. The event 'reload-address-list' triggers the same load
 * from outside.
 */
import { useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $emit, $on } from '@/base/events'
import { Empty } from '@/components/Empty'
import { StickyFooter } from '@/components/StickyFooter'
import { PagedList } from '@/components/lists/PagedList'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { useListAsyncState } from '@/components/lists/useListAsyncState'
import { minListHeight, scrollsAsWhole } from '@/components/overlays/scrollsAsWhole'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Navbar } from '@/components/Navbar'
import { colors, space } from '@/components/style'
import { useBusy } from '@/components/useBusy'
import { useOnForeground } from '@/components/useOnForeground'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useViewport } from '@/components/useViewport'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { UserAddress } from '@/services/mainApi/types'
import { transferKeysConfigToSetMap } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'
import { saveGetback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { loadCurrentAddress, isUnapproved, removeAddress, setDefault } from './addressBook'
import { storeAddressDraft } from './addressDraft'
import { AddressItem } from './AddressItem'
import { EqualTabs } from './EqualTabs'
import { ListSearch } from './ListSearch'

export interface AddressListCompProps {
  /** Whether the list is a screen or the content of a sheet. */
  pageStyle?: 'page' | 'modal'
  /** Whether a tap selects an address. */
  isconfirm?: boolean
  /**
   * Takes effect together with `isconfirm`, since rows can't be selected without it.
   */
  onSelectAddress?: (address: UserAddress) => void
  /**
   * Used by the close button in a sheet. As a screen, the list goes back through the navigation
   * instead.
   */
  onClose?: () => void
}

/**
 * Defined outside the component, so that the list gets the same function on each render. The two
 * listed fields are the ones that a row later looks up as translation keys, so each page passes
 * through the translation service before it reaches the rows.
 */
const fetchData = pageFetcher<UserAddress>(async (query, options) =>
  transferKeysConfigToSetMap(
    {
      transferKeysConfig: [
        ['data.dataList', 'auditStatusName'],
        ['data.dataList', 'auditRemark'],
      ],
    },
    await mainApi.getAddressPageList(query, options),
  ),
)

/** The member's address book. */
export default function AddressListComp({
  pageStyle = 'page',
  isconfirm = false,
  onSelectAddress,
  onClose,
}: AddressListCompProps) {
  const navigation = useNavigation()
  // '0' is delivery and '1' is self-pickup. The value goes into the query unchanged, so it has to
  // match the values of the tabs.
  const [addressType, setAddressType] = useState('0')
  const [userRealname, setUserRealname] = useState('')
  const list = useListAsyncState<UserAddress>({ fetchData })
  // One flag for the whole list: while one address is being changed, the buttons of the other rows
  // are disabled, too.
  const [isBusy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()
  const isPage = pageStyle === 'page'
  const { isLow } = useViewport()

  // An effect event reads the tab and the name of the latest render. The listener below is
  // registered once, and with a plain function it would go on querying with the values of the
  // first render.
  const load = useEffectEvent(() => list.getList({ addressType, userRealname }, true))
  // Also runs on mount, which makes it the first load.
  useEffect(() => load(), [addressType, userRealname])
  // Reloads from scratch, since members must not select an outdated address.
  useEffect(() => $on('reload-address-list', () => load()), [])

  // Passes the number of rows on display, such as 30 after three pages of ten, so that the refresh
  // can cover what the member has already scrolled through.
  useOnForeground(() => void list.refresh({ rows: list.items.length }))

  // A refusal arrives as a reply without `success`, a failed request as an exception. Both show a
  // message and continue with the refresh, so a failed save doesn't reject.
  const changeDefault = async ({ checked, item }: { checked: boolean; item: UserAddress }) => {
    try {
      const reply = await setDefault(mainApi, item, checked)
      if (!reply.success) showError(reply, 'messages.updateFailed')
    } catch (error) {
      showError(error, 'messages.updateFailed')
    }
    // Has to be awaited and to run after a failure as well: the row holds its switch at the new
    // position until this function resolves, and then shows the `defaultState` of the fetched
    // item.
    await list.refresh()
  }

  const deleteAddress = async (address: UserAddress) => {
    try {
      const reply = await removeAddress(mainApi, address)
      if (!reply.success) showError(reply, 'editAddress.deleteAddressFailed')
    } catch (error) {
      showError(error, 'editAddress.deleteAddressFailed')
    }
    // Reloads the list after an error response, too: the address may have been deleted on another device.
    $emit('reload-address-list')
  }
  // The deletion enters the busy runner when the member confirms, so an open or cancelled dialog
  // doesn't block the rows.
  const confirmDelete = (address: UserAddress) =>
    showAlert($t('common.confirmDelete'), $t('messages.confirmDeleteQuestion'), [
      { text: $t('common.cancel'), style: 'cancel' },
      { text: $t('common.confirm'), onPress: () => void run(() => deleteAddress(address)) },
    ])

  /** Opens the form with the current version of the address, since saving overwrites all fields. */
  const edit = async (address: UserAddress) => {
    try {
      const current = await loadCurrentAddress(mainApi, address)
      // The member may have left during the request. Without this check, a late reply would open
      // the form on top of another screen.
      if (!isScreenActive()) return
      if (current) {
        // The draft has to be stored before the navigation, since the route carries just the id
        // and not the address.
        storeAddressDraft(current)
        return navigationService.navigate('EditAddress', { id: address.id })
      }
      // No current version means that the address no longer exists, so the row is outdated and the
      // list has to be loaded again.
      showToast($t('messages.addressGone'))
      $emit('reload-address-list')
    } catch (error) {
      showError(error)
    }
  }
  // Opens the form for the type of the current tab. Spreading `false` adds nothing, so the
  // parameters are `{ add: true }` for delivery and `{ current: '1', add: true }` for self-pickup.
  const add = () =>
    navigationService.navigate('EditAddress', {
      ...(addressType === '1' && { current: '1' }),
      add: true,
    })

  // Scrolling as a whole is for a screen in a low window. In a sheet, the surrounding popup sets
  // the height.
  return (
    <View style={[styles.screen, isPage && isLow && scrollsAsWhole]}>
      <Navbar
        title={$t('common.shippingAddress')}
        border={false}
        statusBar={isPage}
        leftIcon={isPage ? 'back' : 'close'}
        onLeftClick={isPage ? () => saveGetback(navigation) : onClose}
      />
      <EqualTabs
        options={[
          { label: $t('common.delivery'), value: '0' },
          { label: $t('common.selfPickup'), value: '1' },
        ]}
        current={addressType}
        onCurrentChange={setAddressType}
      />
      <View style={styles.search}>
        <ListSearch
          placeholder={`${$t('actions.pressEnterToSearch')} ${$t('common.recipientName')}`}
          onApply={setUserRealname}
        />
      </View>
      <PagedList
        list={list}
        renderRow={(address) => (
          <AddressItem
            item={address}
            isconfirm={isconfirm}
            selectPageStyle={pageStyle}
            disabledConfirm={isUnapproved(address)}
            onSelectAddress={onSelectAddress}
            isBusy={isBusy}
            onUpdateItemData={(address) => void run(() => edit(address))}
            onDelete={confirmDelete}
            onIsSetDefault={(change) => run(() => changeDefault(change))}
          />
        )}
        // Shows no text after an error, since it is unknown whether there are any addresses.
        empty={<Empty iconType="addr" tipText={!list.failed && $t('common.prompt.noAddressAdded')} />}
        onEndReachedThreshold={0.1}
        style={minListHeight}
      />
      <StickyFooter isLowest={isPage}>
        <PrimaryButton text={$t('common.addAddress')} onPress={add} style={styles.add} />
      </StickyFooter>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  add: { flex: 1 },
  search: { paddingHorizontal: space.m, paddingBottom: space.s, backgroundColor: colors.surface },
})
