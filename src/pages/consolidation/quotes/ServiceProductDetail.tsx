/*
 * Loads one shipping route by the id in the screen's parameters and shows its basic facts, its
 * price list and its introduction. The facts and price rows are worked out on each render, also
 * before the route has arrived, so every access to the loaded record allows for its absence. Once
 * there is a record it fills the scroll area; until then the load status takes its place. The
 * price list itself is parsed and flattened by priceRows, and this screen only lays out the rows
 * it returns.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { HtmlRender } from '@/components/html/HtmlRender'
import { LoadStatus } from '@/components/LoadStatus'
import { Picture } from '@/components/Picture'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, shadow, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useViewport } from '@/components/useViewport'
import { noSuchRecord, requireData, useLoad } from '@/components/useLoad'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'

import { priceRows } from './priceRules'

/**
 * Drops missing and empty names before the translation, so that only real names are looked up and
 * joined. If nothing is left, the joined text is empty and '-' is shown: both undefined and
 * [undefined, ''] give '-'.
 */
const namesOf = (names?: (string | undefined)[]) =>
  (names ?? []).filter(Boolean).map(getTransfersTextByKey).join(',') || '-'

/** Details of a shipping route. */
export default function ServiceProductDetail({ route }: ScreenProps<'ServiceProductDetail'>) {
  const { bottom } = useSafeAreaInsets()
  // The id can be missing because the parameters are optional. In that case no request is sent,
  // and noSuchRecord() provides the outcome of the load instead.
  const id = route.params?.id
  const {
    data: product,
    loading,
    failed,
    error,
    reload,
  } = useLoad(
    () => (id ? mainApi.getDealerShopServiceProduct({ id }).then(requireData) : noSuchRecord()),
    [id],
  )
  // Without the default, a currency that isn't known yet would put the word "undefined" into the
  // price texts.
  const { nowCurrencySymbol = '' } = useCurrency()
  const { width } = useViewport()

  // Each entry holds an icon name, a label and a value. The icon name is also the React key of its
  // row, so a new entry needs an icon that no other entry uses. A route without a time scope shows
  // '-' followed by the unit for days.
  const facts = [
    ['addr', $t('common.destination'), namesOf(product?.countryList?.map((row) => row.countryName))],
    [
      'truck',
      $t('common.transportMode'),
      namesOf(product?.transportModeList?.map((row) => row.transportModeName)),
    ],
    ['rechargeTime', $t('common.transportDays'), `${product?.timeScope || '-'}${$t('text.days')}`],
    [
      'warehouse',
      `${$t('text.carrier')}(${$t('common.optional')})`,
      namesOf(product?.carrierList?.map((row) => row.carrierName)),
    ],
  ]
  // A weight band with nested bands shows '↓' as its price, and its nested bands follow as rows of
  // their own. The rows carry no id, so their index is used as the key below.
  const prices = priceRows(product?.productCal?.value, nowCurrencySymbol)

  // A retry is only offered if the load failed. With the route present, an empty price list still
  // keeps its heading row and gets a line that says so.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('common.lineInfo')} backgroundColor="transparent" />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xl }]}>
        {product ? (
          <>
            <Txt role="heading" style={type.figure}>
              {getTransfersTextByKey(product?.productName) || '-'}
            </Txt>
            <Txt style={styles.available}>{$t('common.prompt.currentRouteAvailable')}</Txt>

            <Txt style={styles.section}>{$t('common.basicInfo')}</Txt>
            <View style={styles.card}>
              {facts.map(([icon, label, value]) => (
                <View key={icon} style={styles.fact}>
                  <Picture source={loadImage(icon)} tint={colors.accent} style={styles.icon} />
                  <LabelRow label={label} style={styles.grow}>
                    {value}
                  </LabelRow>
                </View>
              ))}
            </View>

            <Txt style={styles.section}>{$t('financial.billingInfo')}</Txt>
            <View style={styles.card}>
              <View style={styles.price}>
                <Txt style={[styles.grow, styles.head]}>{$t('financial.billingInterval')}</Txt>
                <Txt style={[styles.grow, styles.head]}>{$t('common.price')}</Txt>
              </View>
              {prices.map((row, index) => (
                <View key={index} style={[styles.price, styles.lined]}>
                  <Txt style={[styles.grow, type.body]}>{row.interval}</Txt>
                  <Txt style={[styles.grow, type.strong]}>{row.price}</Txt>
                </View>
              ))}
              {prices.length ? null : <Txt style={styles.none}>{$t('common.empty')}</Txt>}
            </View>

            <Txt style={styles.section}>{$t('common.routeIntroduction')}</Txt>
            <HtmlRender
              html={product?.productDesc || '-'}
              width={width - tpx(32)}
              useWebView
              disableAnchorClick
            />
          </>
        ) : (
          <LoadStatus loading={loading} error={error} onRetry={failed ? reload : undefined} />
        )}
      </ScrollView>
    </View>
  )
}

/**
 * Text styles are spread first so that the colors and margins after them win. Both cells of a
 * price row use "grow", in the heading as well as in the bands, which gives the two columns equal
 * widths and keeps them aligned.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { padding: space.l, paddingBottom: space.xxl },
  available: { ...type.caption, color: colors.success, marginTop: space.xs },
  section: { ...type.subtitle, marginTop: space.xl, marginBottom: space.s },
  card: {
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  icon: { width: tpx(18), height: tpx(18) },
  grow: { flex: 1 },
  price: { flexDirection: 'row', paddingVertical: space.m, gap: space.m },
  head: { ...type.caption, color: colors.textSoft },
  lined: { borderTopWidth: 1, borderColor: colors.line },
  none: { ...type.body, color: colors.textSoft, textAlign: 'center', paddingVertical: space.l },
})
