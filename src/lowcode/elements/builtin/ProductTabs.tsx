/*
 * Shows a shop's shipping services under one tab per destination. The country list loads first,
 * its entries are put in display order, and the chosen country, or else the first one, drives a
 * second load that fetches the services. Both loads feed one waiting flag, which holds the tabs
 * back until the first services can appear with them. Without a shop ID nothing is requested or
 * drawn.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadHtmlRenderers } from '@/components/html/HtmlRender'
import { LoadStatus } from '@/components/LoadStatus'
import { colors } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { useLoad } from '@/components/useLoad'
import { getShopId } from '@/config/site'
import { base } from '@/config/theme'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { ServiceCountry } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { haveTokenToNav } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { StableHeight } from '../StableHeight'
import { ProductItem } from './ProductItem'

interface CountryOption {
  label: string
  value: string
}

// The most common destinations, each with all names that shops use. The last one is shown first.
const commonDestinations = [
  ['日本'],
  ['中国香港', '中國香港', '香港'],
  ['中国台湾', '中國臺灣', '台湾', '臺灣'],
]

/**
 * Moves the first option whose label is exactly one of the names. The others keep their order, and
 * a second match stays where it is, because options are compared by identity.
 */
function moveToFront(options: CountryOption[], names: string[]) {
  const found = options.find(({ label }) => names.includes(label))
  return found ? [found, ...options.filter((option) => option !== found)] : options
}

/**
 * Each group is moved in front of the previous one, so the last group wins. For 泰国, 日本, 台湾, 香港 the
 * steps give 日本 first, then 香港, then 台湾, and the result is 台湾, 香港, 日本, 泰国. Matching uses the alias
 * if there is one, while `value` keeps the plain country name for the query.
 */
export const countryOptions = (countries: ServiceCountry[]): CountryOption[] =>
  commonDestinations.reduce(
    moveToFront,
    countries.map(({ aliasName, country = '' }) => ({ label: aliasName || country, value: country })),
  )

/** Loads the services, and the HTML renderer for their descriptions, so that the content below moves only once. */
async function loadProducts(country: string) {
  // A renderer that can't be loaded is ignored and the services still appear, but a failed query
  // rejects the whole load.
  const [reply] = await Promise.all([
    mainApi.queryProducts({ level1: country }),
    loadHtmlRenderers().catch(() => {}),
  ])
  // The empty list only stands in if the reply has no `data` key, since the spread comes later.
  return { data: [], ...reply }
}

/** The shop's shipping services by destination. */
export function ProductTabs() {
  const isActive = Boolean(getShopId())
  const countries = useLoad(
    () => (isActive ? mainApi.dealerShopServiceProductQueryCountryList({}) : undefined),
    [isActive],
  )
  const options = countryOptions(countries.data ?? [])
  const [selected, setSelected] = useState<string>()
  // Until a tab is pressed, this follows the first option. It is undefined while there are no
  // options, and then no services are requested.
  const current = selected ?? options[0]?.value
  const products = useLoad(() => (current === undefined ? undefined : loadProducts(current)), [current])

  // This return must stay below the hooks, which have to run in the same order on each render.
  if (!isActive) return null
  // Fixed error text: the default one could ask visitors to sign in, which wouldn't help here.
  const loadFailed = $t('feedback.loadFailed')
  // Without options no services are requested, so only the country list counts. A failure also
  // ends the waiting, so that its retry can be shown. After a tab is pressed, `selected` keeps the
  // tabs visible while the next services load.
  const isWaiting = countries.loading || (options.length > 0 && !products.data && !products.failed)
  // Shows the tabs together with the first services.
  const hasTabs = options.length > 0 && (Boolean(selected) || !isWaiting)
  return (
    <StableHeight
      name="productTabs"
      isWaiting={isWaiting}
      hasFailed={countries.failed || products.failed}
      style={[styles.block, hasTabs && styles.card]}
    >
      {countries.failed && !countries.data ? (
        <LoadStatus text={loadFailed} onRetry={countries.reload} />
      ) : null}
      {hasTabs ? (
        <>
          <BarTab
            type="line"
            search
            options={options.map(({ label, value }) => ({ label: getTransfersTextByKey(label), value }))}
            current={current}
            onCurrentChange={setSelected}
            activeColor={base.themeDarkActiveColor1}
            defaultColor={colors.textSoft}
          />
          <View style={styles.products}>
            {products.data ? null : (
              <LoadStatus loading={products.loading} text={loadFailed} onRetry={products.reload} />
            )}
            {products.data?.map((product) => (
              <ProductItem
                key={product.id}
                options={product}
                onPress={() =>
                  haveTokenToNav(() => navigationService.navigate('ServiceProductDetail', { id: product.id }))
                }
              />
            ))}
          </View>
        </>
      ) : null}
    </StableHeight>
  )
}

const styles = StyleSheet.create({
  block: { margin: tpx(8), marginBottom: tpx(8) + tpx(35) },
  card: { borderRadius: tpx(6), backgroundColor: '#fff' },
  products: { alignItems: 'center', paddingTop: tpx(8) },
})
