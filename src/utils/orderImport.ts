import { $once } from '@/base/events'
import { memberStorage } from '@/base/memberStorage'
import type { ImportMarketplace, marketplaceTable } from '@/config/marketplaceTable'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'

import { showAlert } from './messages'
import { navigationService } from './navigationService'

type CodeAsNumber<Code> = Code extends `${infer Value extends number}` ? Value : never

/** Code of a marketplace whose orders can be imported. */
export type OrderPlatform = CodeAsNumber<(typeof marketplaceTable)[ImportMarketplace]['code']>

/** Removes the listener of an earlier import, which is still there if the member left without submitting. */
let stopListening = () => {}

/** Opens the screen on which the member submits orders of a marketplace as forecasts. */
export function goToThirdPartyOrderPredictionLogSubmit(
  orders: unknown[],
  orderPlatform: OrderPlatform = 1,
  onSuccess: (results: unknown) => void = () => {},
) {
  memberStorage.setItem('thirdPartyImportOrderData', JSON.stringify(orders))
  stopListening()
  stopListening = $once('thirdPartyImportOrderSubmitSuccess', onSuccess)
  navigationService.navigate('ThirdPartyImportOrderSubmit', { orderPlatform })
}

function promptPddBinding() {
  showAlert(
    $t('common.prompt.warningTip'),
    '請進入任意拼多多商品跳轉鏈接，並且完成授權綁定,才能使用拼多多轉鏈接識別',
    [
      { text: $t('actions.cancel'), style: 'cancel' },
      { text: $t('actions.fastForward'), onPress: () => navigationService.navigate('TbDistributionMallTab') },
    ],
  )
}

/** Returns the goods to which a PDD link leads, or `false`. */
export async function decodePddLinkData(sourceUrl: string): Promise<Record<string, any> | false> {
  try {
    // This is the marketplace's own response, without `success` and `data`.
    const reply: Record<string, any> = await mallApi.pddDdkGoodsZsUnitUrlGen({
      generateSchemaUrl: true,
      sourceUrl,
    })
    const url: string | undefined = reply?.goodsZsUnitGenerateResponse?.url
    const { errorCode, subCode } = reply?.errorResponse ?? {}
    if (!url && Number(errorCode) === 50001 && String(subCode) === '60001') promptPddBinding()
    const itemId = /goods_sign=([^&]+)/.exec(url ?? '')?.[1]
    return (itemId && (await mallApi.getPddGoodDetail({ itemId })).data) || false
  } catch (error) {
    console.warn('pdd-err', String(error))
    return false
  }
}
