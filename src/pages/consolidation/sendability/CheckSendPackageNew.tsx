/*
 * Collects a keyword for the goods and a destination, then opens the goods selection. The
 * destinations are loaded when the screen opens and feed both the preselected one and the option
 * sheet. On submission the inquiry is written to member storage, where the result screen later
 * reads it, while the goods screen gets the same values as navigation parameters. If the countries
 * can't be loaded, a retry takes the place of the submit button.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { SearchableOptionSheet } from '@/components/select/SearchableOptionSheet'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useLoad } from '@/components/useLoad'
import { baseConfig } from '@/config/branding'
import { joinUrl, nowSite } from '@/config/site'
import { $t, checkIsLargeLanguage } from '@/i18n/language'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { loadCountries } from '../quotes/quotes'
import { destinationOption, storeInquiry } from './inquiry'

/**
 * Derived from the function that builds the options, so the state and the sheet keep the same
 * shape when that function changes.
 */
type Destination = ReturnType<typeof destinationOption>

const pictureOf = (path: string) => ({ uri: joinUrl(nowSite, path) })

/** "Can I send this?", step 1: the goods and the destination. */
export default function CheckSendPackageNew() {
  // A reply marked as unsuccessful carries no data, which leaves the list of destinations empty.
  const { data, loading, failed, error, reload } = useLoad(() => loadCountries({}))
  const destinations = (data ?? []).map(destinationOption)
  const [selected, setDestination] = useState<Destination>()
  // The default is looked up on each render instead of being stored in the state. It therefore
  // appears as soon as the list arrives, and a choice by the member takes precedence from then on.
  // If the list has no 'TW', there is no destination and the field shows the prompt.
  const destination = selected ?? destinations.find(({ value }) => value === 'TW')
  const [keyword, setKeyword] = useState('')
  const field = $t('checkSendPackage.toRegion')
  const shown = destination?.label || $t('common.messages.pleaseSelect', { text: field })
  const sheet = useRef<PopupHandle>(null)
  const insets = useSafeAreaInsets()

  // Runs from the button as well as from the search key of the keyboard. The loading check comes
  // first: while the countries are still on their way there is no destination, and the member
  // would be asked to select one that can't be selected yet.
  const submit = () => {
    if (loading) return
    // Trimming only serves the check, so a keyword of spaces is refused. The text is passed on as
    // it was typed.
    if (!keyword.trim())
      return showToast($t('messages.pleaseInput', { text: $t('checkSendPackage.keywordLabel') }))
    // Checks the value and not just the option, because destinationOption gives an empty value to
    // a country with neither a code nor a country field.
    if (!destination?.value) return showToast($t('common.pleaseSelect'))
    // Has to be stored by the time the result screen opens, since that screen takes the name of
    // the goods from storage and not from its parameters.
    storeInquiry({ name: keyword, type: 1, dest: destination.value })
    navigationService.navigate('GoodsSelectNew', {
      siteNameKeyword: destination.value,
      siteNameLabel: destination.label,
      keyword,
    })
  }

  return (
    <View style={styles.screen}>
      <Picture source={pictureOf(baseConfig.checkSendPackage.indexBg)} style={styles.background} />
      <ScreenHeader backgroundColor="transparent" />
      <FormScroll contentContainerStyle={styles.content}>
        <Txt role="heading" style={checkIsLargeLanguage() ? type.title : type.figure}>
          {$t('checkSendPackage.title')}
        </Txt>
        <Txt style={styles.description}>{$t('checkSendPackage.description')}</Txt>

        <View style={styles.card}>
          <Txt style={styles.label}>{field}</Txt>
          <Press label={`${field} ${shown}`} onPress={() => sheet.current?.open()} style={styles.field}>
            <Txt style={[type.body, styles.grow, !destination && styles.placeholder]}>{shown}</Txt>
            <Picture source={pictureOf(baseConfig.checkSendPackage.locationIcon)} style={styles.pin} />
          </Press>
          <Txt style={styles.label}>{$t('checkSendPackage.keywordLabel')}</Txt>
          <TxtInput
            label={$t('checkSendPackage.keywordLabel')}
            value={keyword}
            onChangeText={setKeyword}
            onSubmitEditing={submit}
            returnKeyType="search"
            placeholder={$t('checkSendPackage.keywordPlaceholder')}
            placeholderTextColor={colors.placeholder}
            style={[styles.field, type.body]}
          />
        </View>
      </FormScroll>
      <View style={[styles.footer, { paddingBottom: insets.bottom + space.l }]}>
        {failed ? (
          <LoadStatus error={error} onRetry={reload} />
        ) : (
          <PrimaryButton text={$t('checkSendPackage.oneClickInquiry')} busy={loading} onPress={submit} />
        )}
      </View>
      <SearchableOptionSheet
        ref={sheet}
        title={$t('checkSendPackage.toRegion')}
        options={destinations}
        selectedValue={destination?.value}
        onSelect={setDestination}
        searchable
      />
    </View>
  )
}

/**
 * The background picture is positioned absolutely, so it takes up no room and the header and form
 * are laid out over it. The footer lies outside the scrolling form and stays in view.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  background: { position: 'absolute', top: 0, left: 0, right: 0, height: tpx(260) },
  content: { padding: space.m },
  description: { ...type.body, color: colors.textSoft, marginTop: space.xs },
  card: {
    marginTop: space.xxl,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  label: { ...type.caption, color: colors.textSoft, marginTop: space.s, marginBottom: space.xs },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    height: touchTarget,
    marginBottom: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  grow: { flex: 1 },
  placeholder: { color: colors.placeholder },
  pin: { width: tpx(18), height: tpx(18) },
  footer: { paddingHorizontal: space.m },
})
