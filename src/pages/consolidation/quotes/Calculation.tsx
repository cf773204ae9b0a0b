/*
 * Lets the member pick an origin warehouse, a destination country and a weight, and lists the
 * freight prices for them. The inputs live in component state, and the numeric weight, the
 * destination code and the permission to calculate are derived from them on each render. A
 * calculation empties the old list, queries the back end and stores the reply, which is then
 * grouped by freight type and drawn row by row. Each row leads to the detail screen of its
 * product.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { SelectPicker } from '@/components/select/SelectPicker'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import type { Warehouse } from '@/components/warehouse/warehouse'
import { WarehouseSelectPopup, type WarehouseSelectHandle } from '@/components/warehouse/WarehouseSelectPopup'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { RouteQuote, ServiceCountry } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { countryName, countryOption, groupByFreight, loadCountries, parseWeight } from './quotes'

/** Calculates the freight of a shipment. */
export default function Calculation() {
  const { bottom } = useSafeAreaInsets()
  // A failure here doesn't hide the form: the error and its retry appear below the input card, and
  // `reload` repeats the request.
  const destinations = useLoad(() => loadCountries())
  // Until the countries arrive, `data` is missing and the picker gets an empty list. Each option
  // also carries the `row` of its country, which the picker's change handler stores, and a `key`
  // for translation.
  const countries = (destinations.data ?? []).map(countryOption)
  // Optional. Without a warehouse, the screen shows mainland China as the origin and the query
  // carries an empty warehouse code.
  const [warehouse, setWarehouse] = useState<Warehouse>()
  const [country, setCountry] = useState<ServiceCountry>()
  // Holds the text exactly as typed, so that an unfinished entry such as '1.' isn't rewritten
  // while the member is typing.
  const [weightText, setWeightText] = useState('')
  const [calculating, run] = useBusy()
  const [quotes, setQuotes] = useState<RouteQuote[]>([])
  // The popup is opened through this handle, not through state. Its choice comes back through
  // `onSelect`.
  const warehouses = useRef<WarehouseSelectHandle>(null)
  const { nowCurrencySymbol } = useCurrency()

  // The total on screen and the query both round this number to two decimals, so the member sees
  // the weight that is sent.
  const weight = parseWeight(weightText)
  // The country and a positive weight are required, the warehouse isn't. NaN would also fail the
  // comparison with 0.
  const canCalculate = Boolean(country) && weight > 0 && !calculating
  // Derived from the quotes instead of stored, so the groups can't get out of step with them.
  // Without groups, the result card isn't rendered.
  const groups = groupByFreight(quotes)
  // `||` also skips an empty countryCode, not just a missing one. The same code marks the selected
  // option in the picker and goes into the query.
  const destination = country?.countryCode || country?.code
  // Kept in a constant because the picker's render function compares its text with this string to
  // tell the placeholder from a country. Both places must use the same text.
  const pleaseSelect = $t('common.formCheck.pleaseSelect{field}', { field: $t('text.destination') })

  // Returns the translated name of an option. The picker identifies options by their Chinese names.
  const translatedName = (label: string) => {
    // The picker hands over only the label, so the option is looked up again to get its
    // translation key. A text that matches no option, such as a placeholder, is used as the key
    // itself.
    const option = countries.find((entry) => entry.label === label)
    return countryName(getTransfersTextByKey(option?.key ?? label))
  }

  // Both the button and the submit key of the weight field call this. `run` supplies the busy flag
  // that switches the button to its busy text and blocks another calculation.
  const calculate = () =>
    run(async () => {
      // Needed in addition to the disabled button, because the submit key of the keyboard doesn't
      // go through the button.
      if (!canCalculate) return
      // Clears the prices on screen, which are for other values.
      setQuotes([])
      // The list has been emptied by now, so after an error no prices remain beside the message.
      try {
        // The rounding goes through text and back to a number: 1.256 becomes '1.26' and then 1.26.
        const reply: any = await mainApi.queryCalList({
          warehouseCode: warehouse?.warehouseCode ?? '',
          countryCode: destination ?? '',
          weight: Number(weight.toFixed(2)),
        })
        // The list is accepted under either name. `dataList` is read only if `data` is null or
        // undefined; any other value of `data` is taken as the list.
        const list = reply?.data ?? reply?.dataList
        // Anything but an array counts as a failed request, including a reply without a list. An
        // empty array is a valid answer and passes.
        if (!Array.isArray(list)) return showError(reply, 'feedback.loadFailed')
        setQuotes(list)
        // No error, just no route for these values. Without the toast, the screen would merely
        // stay empty.
        if (!list.length) showToast($t('consolidationStep1.noLogisticsQuote'))
      } catch (error) {
        showError(error)
      }
    })

  // The bottom inset is added to the padding so that the tips can scroll clear of the system area.
  // Row keys combine id and index, which keeps them unique even if an id occurs twice in a group.
  // The popup is placed outside the scroll area, as a sibling of the form.
  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t('calculation.title')}
        rightIcon="clientService"
        rightLabel={$t('actions.contactCustomerService')}
        onRightClick={() => navigationService.navigate('ClientPage')}
        backgroundColor="transparent"
      />
      <FormScroll contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xl }]}>
        <View style={styles.card}>
          <View style={styles.ends}>
            <Press style={styles.end} onPress={() => warehouses.current?.open()}>
              <Txt style={styles.hint}>{$t('calculation.fromRegion')}</Txt>
              <Txt numberOfLines={1} style={styles.origin}>
                {getTransfersTextByKey(warehouse?.warehouseName) || $t('country.mainlandChina')}
              </Txt>
            </Press>
            <Picture source={loadImage('singleShipping')} tint={colors.accent} style={styles.arrow} />
            <View style={styles.end}>
              <Txt style={styles.hint}>{$t('calculation.toRegion')}</Txt>
              <SelectPicker
                options={countries}
                value={destination}
                onChange={(value, option) =>
                  setCountry(option.row ?? countries.find((entry) => entry.value === value)?.row)
                }
                placeholder={country?.name || country?.countryName || pleaseSelect}
                showSearch
                textShowFilter={translatedName}
                textShowRender={(text) => (text === pleaseSelect ? `${text} ▾` : translatedName(text))}
              />
            </View>
          </View>

          <View style={styles.weightRow}>
            <Txt style={type.body}>{$t('text.actualWeight')}</Txt>
            <TxtInput
              label={$t('text.actualWeight')}
              value={weightText}
              onChangeText={setWeightText}
              onSubmitEditing={calculate}
              placeholder="0"
              placeholderTextColor={colors.placeholder}
              keyboardType="decimal-pad"
              style={styles.weight}
            />
            <Txt style={type.body}>{$t('text.weightUnit')}</Txt>
          </View>
          <Txt style={styles.total}>
            {$t('text.totalWeight')}: {weight.toFixed(2)}
            {$t('text.weightUnit')}
          </Txt>

          <PrimaryButton
            text={$t('calculation.startCalculate')}
            busyText={`${$t('messages.calculateIng')}...`}
            busy={calculating}
            disabled={!canCalculate}
            onPress={calculate}
            style={styles.start}
          />
        </View>

        {destinations.failed ? <LoadStatus error={destinations.error} onRetry={destinations.reload} /> : null}
        {groups.length ? (
          <View style={styles.card}>
            <Txt style={styles.notice}>{$t('calculation.noticeTop')}</Txt>
            {groups.map((group) => (
              <View key={group.freightType}>
                <Txt role="heading" style={styles.group}>
                  {$t('calculation.freightTypeTo', { type: getTransfersTextByKey(group.freightType) })}
                </Txt>
                <View style={styles.head}>
                  <Txt style={[styles.hint, styles.name]}>{$t('calculation.deliveryMode')}</Txt>
                  <Txt style={[styles.hint, styles.price]}>
                    {$t('calculation.freightCNY')}
                    {nowCurrencySymbol ? `(${nowCurrencySymbol})` : ''}
                  </Txt>
                  <Txt style={[styles.hint, styles.link]}>{$t('goods.storeDetails')}</Txt>
                </View>
                {group.quotes.map((quote, index) => (
                  <QuoteRow key={`${quote.id}-${index}`} quote={quote} />
                ))}
              </View>
            ))}
          </View>
        ) : null}

        <View style={styles.tips}>
          <Txt style={type.strong}>{$t('orderCancel.warmTips')}</Txt>
          <Txt style={styles.hint}>1. {$t('calculation.tips1')}</Txt>
          <Txt style={styles.hint}>2. {$t('calculation.tips2')}</Txt>
        </View>
      </FormScroll>
      <WarehouseSelectPopup
        ref={warehouses}
        onSelect={setWarehouse}
        selectedWarehouseCode={warehouse?.warehouseCode}
      />
    </View>
  )
}

/**
 * The title falls back from the product name to the first carrier and then to a general text for
 * home delivery. The price is shown as received; its currency symbol appears only in the column
 * heading.
 */
function QuoteRow({ quote }: { quote: RouteQuote }) {
  // A missing carrier list becomes an empty array, so that the title can fall through and the
  // joined text is empty instead of failing.
  const carriers = (quote.carrierList ?? []).map(getTransfersTextByKey)
  // The visible link text is the same in every row, so the label adds the product name to tell the
  // rows apart.
  return (
    <View style={styles.quote}>
      <View style={styles.name}>
        <Txt style={type.strong}>
          {getTransfersTextByKey(quote.productName) || carriers[0] || $t('calculation.homeDelivery')}
        </Txt>
        <Txt style={styles.hint}>
          {$t('calculation.leadTime')}:{quote.timeScope ?? ''} {$t('text.carrier')}:{carriers.join('、')}
        </Txt>
      </View>
      <Txt style={[type.subtitle, styles.price]}>{quote.price}</Txt>
      <Press
        small
        label={`${$t('goods.storeDetails')} ${getTransfersTextByKey(quote.productName)}`}
        onPress={() => navigationService.navigate('ServiceProductDetail', { id: quote.id })}
        style={styles.link}
      >
        <Txt style={{ ...type.body, color: colors.accent }}>{$t('goods.storeDetails')}</Txt>
      </Press>
    </View>
  )
}

/**
 * The heading and the quote rows share `name`, `price` and `link` as well as the same gap, which
 * keeps the columns aligned: the last two have fixed widths and the name takes the rest. Change a
 * width here, not in one of the rows. `minWidth: 0` lets the weight field shrink between its label
 * and unit.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.m, gap: space.m },
  card: { padding: space.l, borderRadius: radius.l, backgroundColor: colors.surface, ...shadow.card },
  ends: { flexDirection: 'row', gap: space.m },
  end: { flex: 1, minHeight: touchTarget, gap: space.xs },
  arrow: { width: tpx(32), height: tpx(16), alignSelf: 'center' },
  origin: { ...type.subtitle, lineHeight: touchTarget },
  hint: { ...type.caption, color: colors.textSoft },
  weightRow: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginTop: space.l },
  weight: {
    flex: 1,
    minWidth: 0,
    height: touchTarget,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
    ...type.subtitle,
    textAlign: 'right',
  },
  total: { ...type.caption, color: colors.textSoft, marginTop: space.s, textAlign: 'right' },
  start: { marginTop: space.l },
  notice: { ...type.caption, color: colors.textSoft, marginBottom: space.s },
  group: { ...type.subtitle, marginTop: space.m },
  head: { flexDirection: 'row', gap: space.s, paddingVertical: space.s },
  quote: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.m,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  name: { flex: 1 },
  price: { width: tpx(80), textAlign: 'right' },
  link: { width: tpx(56), alignItems: 'flex-end', textAlign: 'right' },
  tips: { gap: space.xs, paddingHorizontal: space.s, paddingBottom: space.xl },
})
