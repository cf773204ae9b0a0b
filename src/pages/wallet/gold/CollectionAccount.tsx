import { StyleSheet, View } from 'react-native'

import { parseShopSettings } from '@/base/shopSettings'
import { LoadStatus } from '@/components/LoadStatus'
import { LabelRow } from '@/components/rows/LabelRow'
import { space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { requireData, useLoad } from '@/components/useLoad'
import type { RemoteConfig, ShopSettings } from '@/config/stateTypes'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { RequestOptions } from '@/services/operation'
import { RequestError, type ApiResponse } from '@/services/response'
import { getStore } from '@/store/store'

type BankAccount = NonNullable<ShopSettings['appOfflineConfig']>

/**
 * Loads the remote configuration. If a shop has none, file storages respond with 403 or 404. Browsers may hide the
 * status, which looks like a lost connection: then returns the error as `lost`, unless the configuration is known to
 * contain the account.
 */
async function loadConfig(): Promise<ApiResponse<RemoteConfig> & { lost?: RequestError }> {
  try {
    return await mainApi.getAppConfig({ reload: true })
  } catch (error) {
    const missing = getStore().app.config.bankName ? [403, 404] : [403, 404, 0]
    if (!(error instanceof RequestError) || !missing.includes(error.status)) throw error
    return error.status === 0 ? { lost: error } : {}
  }
}

/** Loads the shop's bank account: from the remote configuration, or else from the shop's settings. */
async function loadAccount(options: RequestOptions): Promise<ApiResponse<BankAccount>> {
  const config = await loadConfig()
  if (config.success === false || config.data?.bankName) return config
  const { data: shop, ...reply } = requireData(await mainApi.queryDealerShop({}, options))
  const settings: ShopSettings | undefined = shop && parseShopSettings(shop).offiaccountFollowData.otherJson
  if (config.lost && shop && !settings?.appOfflineConfig) throw config.lost
  return { ...reply, data: settings && (settings.appOfflineConfig ?? {}) }
}

/**
 * The bank account to which members transfer. Always loaded: the records in the store can be from an earlier start, and
 * the money would go to a former account.
 */
export function CollectionAccount() {
  const { data: account, loading, error, reload } = useLoad(loadAccount)
  return (
    <View style={styles.part}>
      <Txt role="heading" style={type.subtitle}>
        {$t('goldRecharge.collection')}
      </Txt>
      {account ? (
        <>
          <LabelRow label={$t('goldRecharge.bank')}>{account.bankName}</LabelRow>
          <LabelRow label={$t('goldRecharge.accountHolder')}>{account.bankAccount}</LabelRow>
          <LabelRow label={$t('goldRecharge.accountNumber')}>{account.bankNo}</LabelRow>
        </>
      ) : (
        <LoadStatus loading={loading} error={error} onRetry={reload} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  part: { gap: space.m },
})
