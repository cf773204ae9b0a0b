/*
 * Connects the shared picker to the outlet list of the back end. The search form edits a single
 * search object, which outletQuery turns into request parameters. withTexts then gives the outlets
 * of the reply the value and the text that the picker works with. The selected outlet goes to the
 * caller through onChange, so nothing is stored here.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { FetchOption } from '@/components/select/FetchOption'
import { SelectPicker } from '@/components/select/SelectPicker'
import type { OptionReply, SearchData } from '@/components/select/optionPicker'
import { colors, radius, space, touchTarget } from '@/components/style'
import { TxtInput } from '@/components/TxtInput'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { PickupPoint } from '@/services/mainApi/types'

interface OutletSelectProps {
  /** Code of the initially selected outlet. */
  siteCode?: string
  /**
   * Receives the whole outlet beside its code, so that the caller can read its region, post code
   * or phone number without another request.
   */
  onChange: (siteCode: string, outlet: PickupPoint) => void
}

/**
 * Time in ms between the selection of an outlet type and the search that it starts.
 */
const submitDelayMs = 500

/** Converts the search form to a request: the selected field gets the typed value, and pages are counted from 0. */
function outletQuery({ pageNo, ...query }: SearchData): SearchData {
  // With key 'siteName' and value 'Shiba', this adds siteName: 'Shiba'. The fields key and value
  // also stay in the request.
  const filters = { ...query, [query.key]: query.value }
  // Without this, an empty search box or the outlet type '' would be sent as a filter with an
  // empty value.
  const filled = Object.entries(filters).filter(([, value]) => value !== undefined && value !== '')
  // The page number bypasses the filter above and is added last: page 1 of the picker is requested
  // as 0.
  return { ...Object.fromEntries(filled), pageNo: pageNo - 1 }
}

/**
 * Adds value and showTextAll to each outlet; labelKey below refers to the latter by its name.
 */
function withTexts(reply: OptionReply<PickupPoint>): OptionReply<PickupPoint> {
  // A refused reply, or one without a list, passes through unchanged, together with its message.
  if (!reply.success || !reply.data?.dataList) return reply
  const dataList = reply.data.dataList.map((outlet) => {
    const { siteName, province, city, district, detailAddress, siteCode } = outlet
    // Missing names leave their hyphens: without a city, the result is like '東京都--芝公園'.
    const region = `${province ?? ''}-${city ?? ''}-${district ?? ''}`
    return { ...outlet, value: siteCode, showTextAll: `${siteName}\n${region} \n${detailAddress ?? ''}` }
  })
  // Copies the reply at each level instead of changing the received one.
  return { ...reply, data: { ...reply.data, dataList } }
}

/** Field to select one of the shop's self-pickup outlets. */
export const OutletSelect = ({ siteCode, onChange }: OutletSelectProps) => (
  <FetchOption<PickupPoint>
    pagination
    mutiple={false}
    labelKey="showTextAll"
    placeholder={$t('common.formCheck.pleaseSelectSelfPickupOutlet')}
    fetchApi={mainApi.querySelfPickAddressList}
    initFetchDataFilter={() => Boolean(siteCode) && { siteCode }}
    initSearchData={{ key: 'siteName' }}
    fetchDataFilter={outletQuery}
    responseDataFilter={withTexts}
    onChange={onChange}
    inputClass={styles.field}
    renderSearchForm={(searchData, submit, setSearchData) => (
      <View style={styles.search}>
        <View style={styles.select}>
          <SelectPicker
            options={[
              { value: '', label: $t('common.selfPickupOutlet') },
              { value: '1', label: $t('common.selfPickupPoint') },
              { value: '2', label: $t('common.smartCabinet') },
            ]}
            value={searchData.pickupPointMode ?? ''}
            placeholder={$t('common.selfPickupOutlet')}
            onChange={(pickupPointMode) => {
              // Changing the type keeps the search field and the typed text.
              setSearchData({ ...searchData, pickupPointMode })
              // submit takes no arguments, so the new type can only reach the search through the
              // state set above.
              setTimeout(submit, submitDelayMs)
            }}
          />
        </View>
        <View style={styles.select}>
          <SelectPicker
            options={[
              { value: 'siteCode', label: $t('editAddress.selfPickupCode') },
              { value: 'siteName', label: $t('editAddress.siteName') },
            ]}
            value={searchData.key ?? 'siteName'}
            placeholder={$t('editAddress.selectSearchField') || '选择搜索字段'}
            onChange={(key) => setSearchData({ ...searchData, key })}
          />
        </View>
        <View style={styles.text}>
          <TxtInput
            value={searchData.value ?? ''}
            onChangeText={(value) => setSearchData({ ...searchData, value })}
            onSubmitEditing={submit}
            placeholder={$t('editAddress.pleaseInputContent')}
            returnKeyType="search"
            style={styles.input}
          />
          <Press small label={$t('actions.search')} onPress={submit}>
            <Picture source={loadImage('search')} tint={colors.accent} fit="contain" style={styles.icon} />
          </Press>
        </View>
      </View>
    )}
  />
)

/**
 * The two pickers share a row, since each starts at 40% and grows, while the basis of 100% puts
 * the text field on a row of its own.
 */
const styles = StyleSheet.create({
  field: { textAlign: 'right' },
  search: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingBottom: space.s,
  },
  select: { flexGrow: 1, flexBasis: '40%' },
  text: {
    flexBasis: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  input: { flex: 1, minWidth: 0, height: touchTarget },
  icon: { width: tpx(20), height: tpx(20) },
})
