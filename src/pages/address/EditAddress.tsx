/*
 * Renders the address form and connects it to the app, while the form object from
 * `createAddressForm` holds the data and the actions. The object is built once, from the stored
 * draft and the route parameters, and gets its API, dialogs and navigation passed in. Edits go to
 * `form.change` or another method of the form, and the screen renders again from the snapshot it
 * publishes. `Location` and `CardRow` draw their sections from that same snapshot. Pickup
 * addresses take their region from the selected outlet, and other addresses take it from the area
 * picker.
 */
import { useNavigation } from '@react-navigation/native'
import { useEffect, useRef, useState, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'

import { parseFlag } from '@/base/json'
import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { commonStyles } from '@/components/commonStyles'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Navbar } from '@/components/Navbar'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import type { ScreenProps } from '@/components/screenMap'
import { CustomerPicker } from '@/components/select/CustomerPicker'
import { colors, radius, shadow, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { postToHostPage } from '@/platform/hostPage'
import { mainApi } from '@/services/mainApi'
import { getTransfersTextByKey, transferKeysConfigToSetMap } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showSubmitResult } from '@/utils/showSubmitResult'
import { showAlert, showToast } from '@/utils/messages'
import { redirectTo, saveGetback } from '@/utils/navigation'
import { StackActions } from '@/utils/stackActions'

import { removeAddressDraft, readAddressDraft } from './addressDraft'
import { createAddressForm, regionOf, type AddressForm, type AddressFormState } from './addressForm'
import { AreaTreePicker, type AreaTreePickerHandle } from './AreaTreePicker'
import { DefaultSwitch } from './DefaultSwitch'
import { EditRow, editStyles, TextRow } from './EditRow'
import { OutletSelect } from './OutletSelect'
import { placeNames } from './regionName'

/**
 * Shared by the outlet's region and the typed region, so both are displayed in the same format.
 */
const pathText = (names: (string | undefined)[]) => placeNames(names).join('/')
/**
 * `field` is inserted where the translation has its placeholder, which need not be at the end of
 * the sentence.
 */
const pleaseInput = (field: string) => $t('common.formCheck.pleaseInput{field}', { field })

/**
 * Has the type of the API method because it replaces that method in the `api` given to the form.
 * The translation step has to run before the types reach the state, since `CardRow` looks up their
 * names synchronously.
 */
const getCardTypes: typeof mainApi.getCardTypes = async (input, options) =>
  transferKeysConfigToSetMap(
    { transferKeysConfig: [['data', 'cardTypeName']], isSystemText: 1 },
    await mainApi.getCardTypes(input, options),
  )

/**
 * The lookup is synchronous, so the translation step must be awaited first. A missing text is
 * treated as an empty one.
 */
async function translate(text = '') {
  await transferKeysConfigToSetMap({ transferKeysConfig: [['text']] }, { text })
  return getTransfersTextByKey(text)
}

/** The form to add or edit an address. */
export default function EditAddress({ route }: ScreenProps<'EditAddress'>) {
  // Also captured by the callbacks given to the form below.
  const navigation = useNavigation()
  // The screen can be opened without parameters, hence the empty object.
  const { id: editedId, add, current, addPickSite, hiddenHeader } = route.params ?? {}
  // The initializer runs when the screen mounts, so later changes of the route parameters do not
  // rebuild the form or discard edits. With `add`, the stored draft has to be removed before
  // `readAddressDraft`, or a new address would start with the contents of an earlier one.
  const [form] = useState(() => {
    if (add) removeAddressDraft()
    return createAddressForm({
      api: { ...mainApi, getCardTypes },
      draft: readAddressDraft(),
      isPickup: current === '1',
      addPickSite: Boolean(addPickSite),
      // This delay and the functions after it are passed in, so the form can wait, show messages
      // and navigate without knowing the components.
      wait: (milliseconds) => new Promise((resolve) => setTimeout(resolve, milliseconds)),
      alert: showAlert,
      toast: showToast,
      reportError: showError,
      reportResult: showSubmitResult,
      translate,
      // Uses the same way back as the button in the header.
      goBack: () => saveGetback(navigation),
      openAddressBook: () => redirectTo('/pages/userPages/address/list'),
      postToHost: postToHostPage,
    })
  })
  // The methods are passed without their object, so they must not depend on `this`. `form.get` has
  // to return the same object until something changes, because React compares snapshots by
  // identity and would otherwise keep rendering.
  const state = useSyncExternalStore(form.subscribe, form.get, form.get)
  const { isPickup, outlet, isSaving, isDeleting } = state
  // Only the runner is used. The busy look of the buttons follows `isSaving` and `isDeleting` from
  // the form.
  const [, run] = useBusy()
  const { id, userRealname, userMobile, postCode, detailAddress, defaultState } = state.form

  // `form` keeps its identity, so it opens on mount and closes on unmount. Strict Mode repeats
  // this pair in development, so `open` has to work again after `close`.
  useEffect(() => {
    form.open()
    return form.close
  }, [form])

  // After a reload of the browser tab, the stored draft may be missing or belong to another address: opens the address
  // book instead.
  const isOtherAddress = Boolean(editedId) && String(id) !== String(editedId)
  // Comparing as strings makes 12 and "12" equal, while a missing id becomes "undefined" and
  // differs from any real id. Replacing the screen, instead of pushing another, keeps the unusable
  // form out of the back history. Navigation is a side effect and must wait until after rendering.
  useEffect(() => {
    if (isOtherAddress) navigation.dispatch(StackActions.replace('AddressList'))
  }, [isOtherAddress, navigation])

  // Two values shape the form. `isPickup` swaps the area picker for the outlet selector and makes
  // the detailed address read-only. The `id` decides whether the second button deletes a saved
  // address or cancels a new one. While saving or deleting, the fields and both buttons are
  // blocked.
  return (
    <View style={styles.screen}>
      <Navbar
        statusBar
        title={$t(addPickSite ? 'editAddress.addPickSiteTitle' : 'editAddress.shippingAddress')}
        leftIcon={hiddenHeader ? '' : 'back'}
        onLeftClick={hiddenHeader ? undefined : () => saveGetback(navigation)}
      />
      <FormScroll busy={isSaving || isDeleting} contentContainerStyle={styles.content}>
        <View style={styles.card}>
          <TextRow
            first
            label={$t('editAddress.recipient')}
            placeholder={$t('common.formCheck.pleaseFillInRecipientName')}
            value={userRealname}
            onChangeText={(text) => form.change({ userRealname: text })}
            autoComplete="name"
          />
          <TextRow
            label={$t('editAddress.mobileNumber')}
            placeholder={$t('common.formCheck.pleaseFillInMobileNumber')}
            value={userMobile}
            onChangeText={(text) => form.change({ userMobile: text })}
            keyboardType="phone-pad"
            autoComplete="tel"
          />
          {isPickup ? (
            <>
              <EditRow label={$t('editAddress.selfPickupOutlet')}>
                <OutletSelect siteCode={state.initialSiteCode} onChange={form.onSelfPickupChangeNew} />
              </EditRow>
              <EditRow label={$t('editAddress.location')}>
                <Txt style={editStyles.text}>
                  {pathText([outlet.country, outlet.province, outlet.city, outlet.district])}
                </Txt>
              </EditRow>
            </>
          ) : (
            <Location form={form} state={state} />
          )}
          <TextRow
            label={$t('editAddress.zipCode')}
            placeholder={pleaseInput($t('editAddress.zipCode'))}
            value={postCode}
            onChangeText={(text) => form.change({ postCode: text })}
            // Some post codes contain letters and dashes.
            keyboardType="numbers-and-punctuation"
            autoComplete="postal-code"
          />
          <TextRow
            multiline
            numberOfLines={3}
            label={$t('editAddress.detailedAddress')}
            placeholder={$t('common.formCheck.pleaseFillInStreetBuildingNumber')}
            value={detailAddress}
            onChangeText={(text) => form.change({ detailAddress: text })}
            editable={!isPickup}
          />
          <CardRow form={form} state={state} />
        </View>
        <View style={[styles.card, styles.switchRow]}>
          <Txt style={type.body}>{$t('editAddress.setAsDefaultAddress')}</Txt>
          <DefaultSwitch
            label={$t('editAddress.setAsDefaultAddress')}
            value={defaultState}
            onChange={(on) => form.change({ defaultState: on })}
          />
        </View>
        <View style={styles.buttons}>
          <Press
            onPress={id ? form.handleAlert : form.cancel}
            disabled={isSaving || isDeleting}
            style={[commonStyles.defaultSolidButton, styles.button, styles.second]}
          >
            <Txt style={[commonStyles.defaultSolidButtonText, Boolean(id) && styles.delete]}>
              {$t(id ? 'editAddress.delete' : 'editAddress.cancel')}
            </Txt>
          </Press>
          <View style={styles.button}>
            <PrimaryButton
              text={$t('editAddress.save')}
              busyText={$t('editAddress.saving')}
              busy={isSaving}
              disabled={isDeleting}
              onPress={() => run(form.NewAddress)}
            />
          </View>
        </View>
        <BottomInset />
      </FormScroll>
    </View>
  )
}

/**
 * Both props must come from the same render of the screen.
 */
interface SectionProps {
  /**
   * Used for changes and actions. Its identity never changes, so it cannot trigger a render by
   * itself.
   */
  form: AddressForm
  /**
   * The snapshot to display. Reading it from here keeps the sections consistent with the rest of
   * the screen.
   */
  state: AddressFormState
}

/** The region of a delivery address: selected in the area library, or typed if the library lacks it. */
function Location({ form, state }: SectionProps) {
  // Lets both rows open the one picker, whose own field sits in the first row.
  const picker = useRef<AreaTreePickerHandle>(null)
  // The typed names are stored apart from the selected `location`, so both kinds of input can be
  // told apart.
  const { location, inputProvince, inputCity, inputDistrict } = state.form
  // A dash stands for a level without a name and does not count as typed. The names "-", "" and ""
  // hide the second row, while "-", "Osaka" and "" show it.
  const hasTyped = [inputProvince, inputCity, inputDistrict].some((name) => name && name !== '-')
  // The row shows the region as `regionOf` derives it from the whole state, not the raw typed
  // fields.
  const { province, city, district } = regionOf(state)
  // Does nothing while the picker is not mounted.
  const openPicker = () => picker.current?.openPopup()
  // A selection goes through `onAddressChange`, while typed names are merged into the form by
  // `form.change`, like the text of the other rows.
  return (
    <>
      <EditRow label={$t('editAddress.location')} onPress={openPicker}>
        <AreaTreePicker
          ref={picker}
          value={location}
          isCanInputText
          search
          searchPlaceholder={pleaseInput(`${$t('text.country')}/${$t('text.region')}`)}
          fixLevel={4}
          title={$t('common.messages.pleaseSelect', { text: $t('editAddress.location') })}
          childrenKey="childrenAddress"
          keyMap={{ text: 'divisionName', value: 'divisionName' }}
          onChange={form.onAddressChange}
          onInitTreeSuccess={form.onInitTreeSuccess}
          onCustomInputFormChange={form.change}
          inputClass={styles.picked}
        />
      </EditRow>
      {hasTyped ? (
        <EditRow label={$t('editAddress.provinceCityDistrict')} onPress={openPicker}>
          <Press onPress={openPicker}>
            <Txt style={editStyles.text}>{pathText([province, city, district])}</Txt>
          </Press>
        </EditRow>
      ) : null}
    </>
  )
}

/** The identity document for customs. */
function CardRow({ form, state }: SectionProps) {
  // `cardTypes` fills the options, and `cardTypesLoad` tells whether that request is running or
  // has failed.
  const { cardTypes, cardTypesLoad, countryRules } = state
  const { cardTypeCode, cardNo } = state.form
  // Labels are looked up on each render from names that `getCardTypes` has already passed through
  // the translation step. A type without a name gets the lookup of an empty text.
  const options = cardTypes.map(({ cardTypeCode: value, cardTypeName }) => ({
    value,
    label: getTransfersTextByKey(cardTypeName ?? ''),
  }))
  // Undefined while the types are loading or when no type has the stored code. The generic
  // certificate label is shown then.
  const selectedLabel = options.find(({ value }) => value === cardTypeCode)?.label
  // The picker gets a load state only while one of these is set, and its retry calls
  // `form.loadCardTypes`.
  const { loading, error } = cardTypesLoad
  // The number is marked as optional unless the rules of the country turn the flag on.
  const hint = parseFlag(countryRules.userIdentifyFlag) ? '' : `(${$t('common.formCheck.nonRequired')})`
  // The label is a control of its own, so the row gets no `onPress`: `EditRow` would wrap the
  // label in a pressable text, but without a handler it renders the element as it is.
  return (
    <EditRow
      label={
        <CustomerPicker
          mutiple={false}
          options={options}
          value={cardTypeCode}
          onChange={(code) => form.change({ cardTypeCode: code })}
          load={loading || error ? { loading, error, onRetry: form.loadCardTypes } : undefined}
          placeholder={$t('common.placeholder.pleaseSelect')}
          renderSelected={() => (
            <View style={styles.cardType}>
              <Txt style={styles.cardTypeText}>{selectedLabel || $t('editAddress.certificateNumber')}</Txt>
              <Picture
                source={loadImage('back')}
                tint={colors.textFaint}
                fit="contain"
                style={styles.arrow}
              />
            </View>
          )}
        />
      }
    >
      <TxtInput
        label={$t('editAddress.certificateNumber')}
        // Japanese: removes the particle "を", with which the placeholder would begin without a field name.
        placeholder={pleaseInput('').replace(/^を/, '') + hint}
        value={cardNo}
        onChangeText={(text) => form.change({ cardNo: text })}
        autoCapitalize="characters"
        autoCorrect={false}
        style={editStyles.input}
      />
    </EditRow>
  )
}

/**
 * `second` follows the common button style in the style array, so its colours and padding win.
 * `arrow` turns the image by 270 degrees clockwise, which makes an arrow pointing left point down.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.m, gap: space.m, paddingBottom: space.xxl },
  card: {
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  picked: { alignItems: 'flex-end' },
  cardType: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  cardTypeText: { ...type.body, color: colors.textSoft },
  arrow: { width: tpx(14), height: tpx(14), transform: [{ rotate: '270deg' }] },
  switchRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: tpx(52),
  },
  buttons: { flexDirection: 'row', gap: space.m, marginTop: space.s },
  button: { flex: 1 },
  second: { paddingHorizontal: 0, borderColor: colors.line, backgroundColor: colors.surface },
  delete: { color: colors.danger },
})
