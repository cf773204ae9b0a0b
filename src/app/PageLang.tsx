import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { currencySymbolMap } from '@/base/currencyMath'
import { tpx } from '@/base/scale'
import { localStorage } from '@/base/storage'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Overlay } from '@/components/overlays/Overlay'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { siteConfigs } from '@/config/site'
import type { ShopCurrencyRate } from '@/config/stateTypes'
import { switchLanguage } from '@/i18n/language'
import { languages } from '@/i18n/languages'
import { SELECTED_CURRENCY_KEY, setSelectedCurrencyCode } from '@/store/app'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { chunkErrorText } from '@/utils/chunkErrors'
import { showToast } from '@/utils/messages'

const languageCount = Object.keys(languages).length
const tileColors = ['#4770db', '#2ba471', '#e37318', '#8e56dd', '#d54941', '#0594fa', '#5e7ce0']

const currencyNames: Record<string, string> = {
  CNY: '人民币',
  USD: '美元',
  TWD: '新台币',
  EUR: '欧元',
  GBP: '英镑',
  JPY: '日元',
  HKD: '港币',
  KRW: '韩元',
  SGD: '新加坡元',
}
const usualCurrencies = ['CNY', 'USD', 'TWD', 'EUR', 'GBP', 'JPY', 'HKD']

function currencyCodes(rates: ShopCurrencyRate[]): string[] {
  if (!rates.length) return usualCurrencies
  const codes = new Set(rates.map((rate) => rate.toCurrencyCode).filter((code) => code && code !== 'CNY'))
  return ['CNY', ...[...codes].sort((a, b) => a.localeCompare(b))]
}

export interface PageLangProps {
  onLangChange?: (code: string) => void
  onCurrencyChange?: (code: string) => void
}

/** Lets new members select language and currency, if the tenant has set `isInitLang`. */
export function PageLang(props: PageLangProps) {
  const [done, setDone] = useState(false)
  if (done || !siteConfigs.isInitLang || localStorage.getItem('appLanguage')) return null
  return <Chooser {...props} onDone={() => setDone(true)} />
}

function Chooser({ onLangChange, onCurrencyChange, onDone }: PageLangProps & { onDone: () => void }) {
  const { shopInfor, selectedCurrencyCode, currencyList } = useAppSelector((state) => state.app)
  const dispatch = useAppDispatch()
  const [busy, run] = useBusy()
  const insets = useSafeAreaInsets()
  const [language, setLanguage] = useState(shopInfor.defaultLanguage || 'zh-TW')
  const [currency, setCurrency] = useState(
    selectedCurrencyCode ||
      localStorage.getItem(SELECTED_CURRENCY_KEY) ||
      shopInfor.defaultCurrencyCode ||
      'CNY',
  )

  const confirm = () =>
    run(async () => {
      try {
        await switchLanguage(language)
      } catch (error) {
        console.warn('The language did not load:', String(error))
        return showToast(chunkErrorText())
      }
      onDone()
      onLangChange?.(language)
      dispatch(setSelectedCurrencyCode(currency))
      onCurrencyChange?.(currency)
    })

  return (
    <Overlay layer="poster" label="Please select language">
      <View style={styles.page}>
        <ScrollView contentContainerStyle={[styles.content, { paddingTop: insets.top + space.xxl }]}>
          <Txt role="heading" style={type.title}>
            請選擇語言
          </Txt>
          <Txt style={styles.hint}>Please select language</Txt>
          <View style={styles.tiles}>
            {Object.entries(languages).map(([code, { name, chineseName }], index) => (
              <Tile
                key={code}
                main={name}
                sub={chineseName}
                color={tileColors[index % tileColors.length]}
                selected={code === language}
                onPress={() => setLanguage(code)}
              />
            ))}
          </View>
          <Txt role="heading" style={type.title}>
            請選擇幣種
          </Txt>
          <Txt style={styles.hint}>Please select currency</Txt>
          <View style={styles.tiles}>
            {currencyCodes(currencyList).map((code, index) => (
              <Tile
                key={code}
                main={code}
                sub={`${currencySymbolMap[code] ?? code} ${currencyNames[code] ?? code}`}
                color={tileColors[(index + languageCount) % tileColors.length]}
                selected={code === currency}
                onPress={() => setCurrency(code)}
              />
            ))}
          </View>
        </ScrollView>
        <PrimaryButton
          text="確認(Confirm)"
          busy={busy}
          onPress={confirm}
          style={[styles.confirm, { marginBottom: insets.bottom + tpx(54) }]}
        />
      </View>
    </Overlay>
  )
}

interface TileProps {
  main: string
  sub?: string
  color: string
  selected: boolean
  onPress: () => void
}

function Tile({ main, sub, color, selected, onPress }: TileProps) {
  return (
    <Press
      role="radio"
      aria-checked={selected}
      onPress={onPress}
      style={[styles.tile, { backgroundColor: color }, selected && styles.selected]}
    >
      <Txt style={styles.main}>{main}</Txt>
      {sub ? <Txt style={styles.sub}>{sub}</Txt> : null}
    </Press>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.surface },
  content: { padding: space.xl },
  hint: { ...type.body, color: colors.textSoft, marginBottom: space.m },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: tpx(8), marginBottom: space.xxl },
  tile: {
    width: tpx(80),
    height: tpx(60),
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  selected: { borderWidth: 4, borderColor: '#000' },
  main: { ...type.strong, color: '#fff' },
  confirm: { marginHorizontal: space.xl },
  sub: { fontSize: tpx(11), lineHeight: tpx(14), color: '#fff' },
})
