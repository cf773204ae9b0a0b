/*
 * Lets members announce many parcels with one form: two text areas take the waybill numbers and
 * goods names, and the single fields below hold details such as quantity and price. The whole form
 * lives in one state object that each field updates in part. Submitting checks the form, fetches
 * the receiving warehouse, builds the forecasts from both and saves them, and the results open in
 * a sheet. Where the site allows imports, a card above links to the marketplace screens.
 */
import { useRef, useState } from 'react'
import { Platform, ScrollView, StyleSheet, View, type TextInputProps } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transSafeBottomHeight } from '@/base/scale'
import { useCurrency } from '@/components/goods/useCurrency'
import { Navbar } from '@/components/Navbar'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { loadImage } from '@/config/images'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { failureText } from '@/pages/account/failureText'
import { MainButton } from '@/pages/account/MainButton'
import { showAlert, showToast } from '@/utils/messages'
import { getback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import {
  batchForecasts,
  batchTotal,
  emptyBatch,
  hasChinese,
  receivingWarehouse,
  saveForecasts,
  type BatchForm,
} from './forecast'
import { ForecastResultSheet, type ForecastResultHandle } from './ForecastResultSheet'

/**
 * Limits each of the two text areas, in characters, not in numbers or names.
 */
const longestPaste = 10_000
/**
 * Upper limit for typing. A shorter code is neither refused here nor checked on submit.
 */
const customsCodeLength = 13

/**
 * Each key is both the translation key of the label and the React key, so it must stay unique. The
 * route must be a registered screen name.
 */
const marketplaces = [
  { key: 'common.taobao', icon: 'importIconTb', route: 'TaobaoOrderInputPage' },
  { key: 'common.pdd', icon: 'importIconPdd', route: 'CrawlPddOrderWebview' },
  { key: 'common.1688', icon: 'importIcon1688', route: 'Crawl1688OrderWebview' },
  { key: 'common.jd', icon: 'importIconJd', route: 'CrawlJdOrderWebview' },
]

const pleaseEnter = (label: string) => $t('common.formCheck.pleaseEnter{field}', { field: label })

/**
 * Both cards open this same guide, whatever their tip text says.
 */
const explain = () =>
  showAlert($t('common.alert.prompt'), $t('messages.importGuide'), [{ text: $t('common.confirm') }])

/** What keeps the form from being sent, in the order of its fields. */
function problemOf({ firstWaybillNos, goodsNames }: BatchForm): string | undefined {
  // Only the first problem is reported, so the member fixes one field at a time. The checks cover
  // the two text areas; the other fields may stay empty as far as this function is concerned.
  if (!firstWaybillNos) return pleaseEnter($t('common.domesticWaybillNo'))
  if (hasChinese(firstWaybillNos)) return $t('common.formCheck.domesticWaybillNoCannotContainChinese')
  // With both areas filled the function ends without a value, which submit takes as permission to
  // go on.
  if (!goodsNames) return pleaseEnter($t('common.goodsName'))
}

/** Members announce parcels that are on their way to the warehouse, many at once. */
export default function ForecastMultiple() {
  const { bottom } = useSafeAreaInsets()
  // The symbol is blank until the currency is known, so the price labels then show empty brackets.
  const { nowCurrencySymbol = '' } = useCurrency()
  const resultSheet = useRef<ForecastResultHandle>(null)
  // Guards against a second submit. A ref changes at once, while the busy state reaches the button
  // only with the next render, so two quick taps could both pass a check of the state.
  const sending = useRef(false)
  const [form, setForm] = useState(emptyBatch)
  const [busy, setBusy] = useState(false)
  // Merges into the form of the current render. Pass fields that change together in one call,
  // because a second call in the same event would start from the old form and undo the first.
  const change = (next: Partial<BatchForm>) => setForm({ ...form, ...next })

  // The order matters: checks that need no network come first, and the guard is set before the
  // first await, so no other tap can slip in between.
  const submit = async () => {
    const problem = problemOf(form)
    if (problem) return showToast(problem)
    if (sending.current) return showToast($t('messages.didNotReSubmit'))
    sending.current = true
    setBusy(true)
    try {
      // Without a warehouse, results stays falsy: nothing is saved, the form keeps its content and
      // no result sheet opens.
      const warehouse = await receivingWarehouse()
      const results = warehouse && (await saveForecasts(batchForecasts(form, warehouse)))
      if (results) {
        // The form is emptied only after saving has returned results, which keeps the same batch
        // from being sent again by accident.
        setForm(emptyBatch)
        resultSheet.current?.open(results)
      }
    } catch (error) {
      // The form is left as it was, so the member can try again without typing everything anew.
      showToast(failureText(error, 'cart.operationFailed'))
    } finally {
      // Runs on success, on failure and when there is no warehouse. Without it, later attempts
      // would be turned away until the screen is opened again.
      sending.current = false
      setBusy(false)
    }
  }

  // Drops everything but digits, so '12-34' becomes '1234'. Input with more than 13 digits is
  // ignored as a whole, not cut: a pasted 14-digit code leaves the field unchanged, since a
  // shortened code would be a different one.
  const changeCustomsCode = (text: string) => {
    const digits = text.replace(/\D/g, '')
    if (digits.length <= customsCodeLength) change({ itemCustomsCode: digits })
  }
  // Derived on each render instead of stored, so it can't fall behind quantity and price. When the
  // input gives no number, the row shows '--'.
  const total = batchTotal(form)

  return (
    <View style={styles.screen}>
      <Navbar statusBar title={$t('common.packageForecast')} leftIcon="back" onLeftClick={getback} />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        {siteConfigs.isHaveThiryPayImport ? (
          <View style={styles.card}>
            <CardHead title={$t('actions.oneClickImportPackages')} tip={$t('messages.howToImport')} />
            <View style={styles.marketplaces}>
              {marketplaces.map(({ key, icon, route }) => (
                <Press key={key} onPress={() => navigationService.navigate(route)} style={styles.marketplace}>
                  <Picture source={loadImage(icon)} fit="contain" style={styles.marketplaceIcon} />
                  <Txt style={type.caption}>{$t(key)}</Txt>
                </Press>
              ))}
            </View>
          </View>
        ) : null}
        <View style={styles.card}>
          <CardHead title={$t('common.manualAddPackage')} tip={$t('messages.whatIsManualAdd')} />
          <View style={styles.areas}>
            <Area
              label={$t('common.domesticWaybillNo')}
              placeholder={$t('common.enterTrackingNumbers')}
              value={form.firstWaybillNos}
              autoCapitalize="characters"
              onChangeText={(firstWaybillNos) => change({ firstWaybillNos })}
            />
            <Area
              label={$t('common.goodsName')}
              placeholder={$t('common.enterGoodsNames')}
              value={form.goodsNames}
              onChangeText={(goodsNames) => change({ goodsNames })}
            />
          </View>
          <Row
            label={$t('goods.productEnglishName')}
            value={form.itemEnName}
            onChangeText={(itemEnName) => change({ itemEnName })}
          />
          <Row
            label={$t('goods.productQuantity')}
            value={form.itemQty}
            keyboardType="numeric"
            onChangeText={(itemQty) => change({ itemQty })}
          />
          <Row
            label={`${$t('goods.productUnitPrice')}(${nowCurrencySymbol})`}
            value={form.itemPrice}
            keyboardType="numeric"
            onChangeText={(itemPrice) => change({ itemPrice })}
          />
          <View style={styles.row}>
            <Txt style={styles.label}>{`${$t('goods.productTotalPrice')}(${nowCurrencySymbol})`}</Txt>
            <Txt style={styles.total}>{Number.isNaN(total) ? '--' : total}</Txt>
          </View>
          <Row
            label={$t('goods.productCustomsCode')}
            value={form.itemCustomsCode}
            keyboardType="numeric"
            onChangeText={changeCustomsCode}
          />
          <Row
            label={$t('common.remark')}
            value={form.remark}
            onChangeText={(remark) => change({ remark })}
          />
        </View>
      </ScrollView>
      <View style={[styles.foot, { paddingBottom: space.m + transSafeBottomHeight(bottom) }]}>
        <MainButton text={$t('common.submit')} busyText={$t('text.submiting')} busy={busy} onPress={submit} />
      </View>
      <ForecastResultSheet ref={resultSheet} onViewPackages={getback} />
    </View>
  )
}

/**
 * Title on the left and a tappable tip on the right. Both may shrink, so long translations share
 * the line.
 */
const CardHead = ({ title, tip }: { title: string; tip: string }) => (
  <View style={styles.head}>
    <Txt style={styles.title}>{title}</Txt>
    <Press small onPress={explain} style={styles.tip}>
      <Picture source={loadImage('info')} fit="contain" tint={colors.accent} style={styles.tipIcon} />
      <Txt style={styles.tipText}>{tip}</Txt>
    </Press>
  </View>
)

/**
 * The remaining props are spread last, so a caller can override the defaults, including the length
 * limit and the style.
 */
const Area = ({ label, ...field }: TextInputProps & { label: string }) => (
  <View style={styles.area}>
    <Txt style={styles.label}>{label}</Txt>
    <TxtInput multiline maxLength={longestPaste} label={label} style={styles.areaField} {...field} />
  </View>
)

/**
 * Builds the placeholder from the label, so a new row needs no text of its own. A caller's
 * placeholder or style would win, as the spread comes last.
 */
const Row = ({ label, ...field }: TextInputProps & { label: string }) => (
  <View style={styles.row}>
    <Txt style={styles.label}>{label}</Txt>
    <TxtInput label={label} placeholder={pleaseEnter(label)} style={styles.field} {...field} />
  </View>
)

/**
 * The two areas have equal flex and so split the width evenly. Their fixed height makes long
 * pastes scroll inside the field instead of pushing the rows below off the screen.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.m, gap: space.m },
  card: {
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  title: { ...type.subtitle, flexShrink: 1 },
  tip: { flexDirection: 'row', alignItems: 'center', gap: space.xs, flexShrink: 1 },
  tipIcon: { width: tpx(14), height: tpx(14) },
  tipText: { ...type.caption, flexShrink: 1, color: colors.accent },
  marketplaces: { flexDirection: 'row', justifyContent: 'space-between', marginTop: space.m },
  marketplace: { alignItems: 'center', gap: space.xs, minWidth: tpx(64) },
  marketplaceIcon: { width: tpx(40), height: tpx(40) },
  areas: { flexDirection: 'row', gap: space.m, marginTop: space.l, marginBottom: space.s },
  area: { flex: 1, gap: space.s },
  areaField: {
    height: tpx(120),
    padding: space.s,
    lineHeight: tpx(20),
    textAlignVertical: 'top',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: tpx(48),
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  label: { ...type.body, color: colors.textSoft },
  field: {
    flex: 1,
    minWidth: 0,
    height: touchTarget,
    textAlign: 'right',
    // Phones shorten a long placeholder by themselves.
    ...(Platform.OS === 'web' && { textOverflow: 'ellipsis' }),
  },
  total: { ...type.strong, flex: 1, textAlign: 'right', color: colors.price },
  foot: { paddingTop: space.m, paddingHorizontal: space.l, backgroundColor: colors.surface, ...shadow.up },
})
