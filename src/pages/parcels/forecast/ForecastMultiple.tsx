/*
 * Puts together the forecast screen, which shows either the batch form or the single form below a
 * shared header. The chosen mode and the batch fields are held here, while the single form holds
 * its own fields. Both forms send through one sender that is created here. When a send ends while
 * the screen is active, the sender passes its results to the sheet through a ref, and the button
 * of the sheet leads on to the parcel list.
 */
import { useRef } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { marketplaceTable, type ImportMarketplace } from '@/config/marketplaceTable'
import { siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { getback } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { emptyBatch } from './forecast'
import { ForecastBatch } from './ForecastBatch'
import { ForecastCardHead } from './ForecastCardHead'
import { FormCard } from './ForecastForm'
import { ForecastResultSheet, type ForecastResultHandle } from './ForecastResultSheet'
import { ForecastSingle } from './ForecastSingle'
import { useSendForecasts } from './useSendForecasts'
import { useStoredForm } from './useStoredForm'

/**
 * `satisfies` turns a marketplace without a screen into a type error, and `as const` keeps the
 * route names as literals. The order of the keys is also the order of the icons in the card.
 */
const importScreens = {
  taobao: 'TaobaoOrderInputPage',
  pdd: 'CrawlPddOrderWebview',
  w1688: 'Crawl1688OrderWebview',
  jd: 'CrawlJdOrderWebview',
} as const satisfies Record<ImportMarketplace, string>
/**
 * `Object.keys` is typed as `string[]`. The cast holds because `satisfies` admits no other keys
 * above.
 */
const marketplaces = Object.keys(importScreens) as ImportMarketplace[]

const initialMode = { isSingle: false }

/** Returns to the parcel list if the member came from there. If not, replaces the form by the list. */
function viewPackages() {
  // The second-last route is the one below this screen. With only one route, or before there is a
  // navigation state, the name is undefined and the form is replaced. Any name that starts with
  // "Package" counts as the list: "PackageManage" leads back, "Home" leads to the replacement.
  const previousRoute = navigationService.getState()?.routes.at(-2)?.name
  if (previousRoute?.startsWith('Package')) getback()
  else navigationService.replace('PackageList')
}

/** Screen on which members forecast parcels: they announce the parcels before these reach the warehouse. */
export default function ForecastMultiple() {
  const resultSheet = useRef<ForecastResultHandle>(null)
  const [{ isSingle }, setMode] = useStoredForm('forecastMode', initialMode)
  const [batch, setBatch] = useStoredForm('batchForecast', emptyBatch)
  // The ref is read when results arrive, not during render, so the sheet is mounted by then. Since
  // the sender lives here, its busy flag outlasts a switch between the forms.
  const sender = useSendForecasts((results) => resultSheet.current?.open(results))

  // The toggle names the mode that a press leads to, not the current one: in single mode it reads
  // "common.batchForecast".
  const header = (
    <>
      {siteConfigs.isHaveThiryPayImport ? <ImportCard /> : null}
      <Press onPress={() => setMode({ isSingle: !isSingle })} style={styles.toggle}>
        <Txt style={styles.toggleText}>{$t(isSingle ? 'common.batchForecast' : 'common.normalForecast')}</Txt>
        <Chevron color={colors.accent} />
      </Press>
    </>
  )
  // Only one form is mounted at a time. The batch fields survive a switch because this component
  // holds them.
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('common.packageForecast')} onLeftClick={getback} />
      {isSingle ? (
        <ForecastSingle header={header} sender={sender} />
      ) : (
        <ForecastBatch header={header} form={batch} onChange={setBatch} sender={sender} />
      )}
      <ForecastResultSheet ref={resultSheet} onViewPackages={viewPackages} />
    </View>
  )
}

const ImportCard = () => (
  <FormCard>
    <ForecastCardHead title={$t('actions.oneClickImportPackages')} tip={$t('messages.howToImport')} />
    <View style={styles.marketplaces}>
      {marketplaces.map((marketplace) => (
        <Press
          key={marketplace}
          onPress={() => navigationService.navigate(importScreens[marketplace])}
          style={styles.marketplace}
        >
          <Picture source={loadImage(marketplaceTable[marketplace].icon)} fit="contain" style={styles.icon} />
          <Txt style={type.caption}>{$t(marketplaceTable[marketplace].name)}</Txt>
        </Press>
      ))}
    </View>
  </FormCard>
)

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  toggle: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-end',
    gap: space.xs,
    padding: space.xs,
  },
  toggleText: { ...type.body, color: colors.accent },
  marketplaces: { flexDirection: 'row', justifyContent: 'space-between', marginTop: space.m },
  marketplace: { alignItems: 'center', gap: space.xs, minWidth: tpx(64) },
  icon: { width: tpx(40), height: tpx(40) },
})
