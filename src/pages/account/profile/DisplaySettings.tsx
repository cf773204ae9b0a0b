/*
 * Provides the language row, the currency row and the label of the version, which the settings of
 * visitors and of members share.
 */
import { $t, currentLanguage } from '@/i18n/language'
import { toggleLocale } from '@/lowcode/memberActions'
import { useAppSelector } from '@/store/hooks'
import { useCurrency } from '@/utils/currency'

import { chooseCurrency } from './currencyChoice'
import { SettingItem } from './SettingItem'

export const LanguageItem = () => (
  <SettingItem label={$t('setting.toggleLocale')} value={currentLanguage()} onPress={toggleLocale} />
)

/**
 * Setting of the display currency. With `offersDefault`, the shop's own currency can be selected even without an
 * exchange rate.
 */
export function CurrencyItem({ offersDefault = false }: { offersDefault?: boolean }) {
  const { nowCurrencyCode, shopInfor } = useCurrency()
  const selected = useAppSelector((state) => state.app.selectedCurrencyCode)
  // The shop's selected code goes first. If it is missing and `nowCurrencyCode` is 'USD', the
  // chooser gets 'USD' with `offersDefault` and `undefined` without it.
  const extraCode = shopInfor.selectedCurrencyCode || (offersDefault ? nowCurrencyCode : undefined)
  return (
    <SettingItem
      label={$t('setting.selectCurrency')}
      value={selected || nowCurrencyCode}
      onPress={() => chooseCurrency(extraCode)}
    />
  )
}

export const versionLabel = () => `${$t('setting.currentVersionNumber')}: `
