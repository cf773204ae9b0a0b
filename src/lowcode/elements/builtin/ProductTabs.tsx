import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { colors } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { useLatest } from '@/components/useLatest'
import { getShopId } from '@/config/site'
import { base } from '@/config/theme'
import { mainApi } from '@/services/mainApi'
import type { ServiceCountry, ServiceProduct } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { haveTokenToNav } from '@/utils/navigation'

import { ProductItem } from './ProductItem'

interface CountryOption {
  label: string
  value: string
}

// Where most parcels go, by the names under which the shop may list them; the last one ends up in front.
const favourites = [['日本'], ['中国香港', '中國香港', '香港'], ['中国台湾', '中國臺灣', '台湾', '臺灣']]

function sortByName(options: CountryOption[], names: string[]) {
  const found = options.find(({ label }) => names.includes(label))
  return found ? [found, ...options.filter((option) => option !== found)] : options
}

export const countryOptions = (countries: ServiceCountry[]): CountryOption[] =>
  favourites.reduce(
    sortByName,
    countries.map(({ aliasName, country = '' }) => ({ label: aliasName || country, value: country })),
  )

/** The shop's shipping services by destination. */
export function ProductTabs() {
  const isActive = Boolean(getShopId())
  const [options, setOptions] = useState<CountryOption[]>([])
  const [current, setCurrent] = useState<string>()
  const [products, setProducts] = useState<ServiceProduct[]>([])
  const startLoad = useLatest()

  async function getProductList(level1: string) {
    const isLatest = startLoad()
    setCurrent(level1)
    try {
      const { success, data } = await mainApi.queryProducts({ level1 })
      if (isLatest()) setProducts((success && data) || [])
    } catch (error) {
      console.warn('Error fetching product list:', String(error))
      // The services of another country would pass for this one's.
      if (isLatest()) setProducts([])
    }
  }

  const showCountries = useEffectEvent((countries: ServiceCountry[]) => {
    const found = countryOptions(countries)
    setOptions(found)
    if (found.length) void getProductList(found[0].value)
  })
  useEffect(() => {
    if (!isActive) return
    let shown = true
    mainApi.dealerShopServiceProductQueryCountryList({}).then(
      ({ success, data }) => shown && success && showCountries(data ?? []),
      (error) => console.warn('Error fetching country list:', String(error)),
    )
    return () => {
      shown = false
    }
  }, [isActive])

  if (!isActive) return null
  return (
    <View style={styles.block}>
      {options.length ? (
        <View style={styles.card}>
          <BarTab
            type="line"
            search
            options={options.map(({ label, value }) => ({ label: getTransfersTextByKey(label), value }))}
            current={current}
            onCurrentChange={getProductList}
            activeColor={base.themeDarkActiveColor1}
            defaultColor={colors.textSoft}
          />
          <View style={styles.products}>
            {products.map((product) => (
              <ProductItem
                key={product.id}
                options={product}
                onPress={() =>
                  haveTokenToNav('/pages/collectiveTransport/ServiceProductDetail', undefined, {
                    id: product.id,
                  })
                }
              />
            ))}
          </View>
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  block: { margin: tpx(8), paddingBottom: tpx(35) },
  card: { width: '100%', borderRadius: tpx(6), backgroundColor: '#fff' },
  products: { alignItems: 'center', paddingTop: tpx(8) },
})
