import { withoutNulls } from '@/base/json'
import type { ImageName } from '@/config/imageSources'
import { $t } from '@/i18n/language'
import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { ShopPaymentConfig } from '@/services/mainApi/types'
import { withShopLoaded } from '@/store/shopRecord'

/**
 * The payment methods with their codes in the back end. After adding one, the compiler reports the tables that need a
 * row.
 */
export const payTypes = {
  wallet: '100',
  offline: '400',
  taobao: '500',
  weChat: '600',
  alipay: '700',
  jkopay: '900',
  ecpay: '1000',
  paypal: '1200',
} as const
type MethodKey = keyof typeof payTypes
export type PayType = (typeof payTypes)[MethodKey]

const withoutProvider = [payTypes.wallet, payTypes.offline, payTypes.taobao] as const
/** Codes of the methods with which members pay in a provider's app or on its payment page. */
export type ProviderPayType = Exclude<PayType, (typeof withoutProvider)[number]>
export const isAtProvider = (payType: PayType): payType is ProviderPayType =>
  !(withoutProvider as readonly PayType[]).includes(payType)

/** A payment method as shown on the payment screens. */
export interface PayMethod extends Omit<ShopPaymentConfig, 'payType'> {
  /** Identifies the method in a list. */
  value: MethodKey
  name: string
  imgKey: ImageName
  /** Only set for the payment methods of a country. Methods of the general list have the code in `raw.payType`. */
  payType?: string
  raw?: ShopPaymentConfig
}

/** Settings for payments in the shop's Taobao store. */
export interface TaobaoPayConfig {
  taobaoShopName?: string
  taobaoItemCommand?: string
  taobaoShopLink?: string
  taobaoDefaultItemLink?: string
  remark?: string
}

interface MethodStyle {
  imgKey: ImageName
  /** Label in the general list of payment methods. `undefined` if the list doesn't offer the method. */
  label: (() => string) | undefined
  generalImgKey?: ImageName
}

const methodStyles: Record<MethodKey, MethodStyle> = {
  wallet: { imgKey: 'wallet', label: () => $t('text.walletPay') },
  offline: { imgKey: 'purse', generalImgKey: 'wallet', label: () => $t('offline.offlineBankPayment') },
  taobao: { imgKey: 'taobaoIcon', label: undefined },
  weChat: { imgKey: 'wechatPay', label: () => $t('text.wechatPay') },
  alipay: { imgKey: 'alipayIcon', label: () => $t('text.alipay') },
  jkopay: { imgKey: 'jkopayIcon', label: () => $t('text.jkopay') },
  ecpay: { imgKey: 'ecpayIcon', label: () => $t('text.ecpay') },
  paypal: { imgKey: 'paypalIcon', label: () => $t('text.paypal') },
}

/** Returns `undefined` for payment methods that this app doesn't know. */
const keyOf = (payType: unknown) =>
  (Object.keys(payTypes) as MethodKey[]).find((key) => payTypes[key] === payType)

/** Converts a setting of the shop to a method of the general list. `undefined` if the list doesn't offer it. */
export function mapPayConfigToMethod(config?: ShopPaymentConfig | null): PayMethod | undefined {
  const value = keyOf(String(config?.payType))
  if (!config || !value) return undefined
  const { label, imgKey, generalImgKey = imgKey } = methodStyles[value]
  if (!label) return undefined
  return {
    name: label(),
    value,
    imgKey: generalImgKey,
    serviceChargeType: config.serviceChargeType ?? '',
    serviceChargeConfig: config.serviceChargeConfig,
    payCurrencyCode: config.payCurrencyCode,
    raw: config,
  }
}

export const payTypeOf = ({ value }: Pick<PayMethod, 'value'>) => payTypes[value]

/** Parses the provider settings of a method. `undefined` if they are invalid. */
export function parseOtherConfig<Config extends object>({ otherConfigJson }: ShopPaymentConfig) {
  try {
    return (JSON.parse(otherConfigJson || '{}', withoutNulls) ?? {}) as Config
  } catch (error) {
    console.warn('Invalid settings of a payment method:', String(error))
    return undefined
  }
}

export interface OfferedMethods {
  methods: PayMethod[]
  /** Settings of the shop's Taobao store. `undefined` if they are missing or invalid. */
  taobao?: TaobaoPayConfig
}

export function parseSceneMethods(rows: ShopPaymentConfig[] = []): OfferedMethods {
  const taobao = rows
    .filter(({ payType }) => payType === payTypes.taobao)
    .map(parseOtherConfig<TaobaoPayConfig>)
  return {
    methods: rows
      .flatMap((row) => {
        const value = keyOf(row.payType)
        if (!value) return []
        return {
          ...row,
          value,
          imgKey: methodStyles[value].imgKey,
          name: row.payTypeDisplay ?? '',
          displaySeq: Number(row.displaySeq ?? 0),
        }
      })
      .sort((one, other) => other.displaySeq - one.displaySeq),
    taobao: taobao.findLast(Boolean),
  }
}

const shippingOrders = 2

async function loadMethods(
  param: object,
  parse: (rows?: ShopPaymentConfig[]) => OfferedMethods,
): Promise<ApiResponse<OfferedMethods>> {
  const reply = await withShopLoaded(() => mainApi.geyShopPayMode({ param }))
  return { ...reply, data: reply?.success === false ? undefined : parse(reply?.data?.dataList) }
}

/** Loads the payment methods for shipping orders to a country. */
const loadSceneMethods = (country: string) =>
  loadMethods({ paymentSceneCode: shippingOrders, country }, parseSceneMethods)

/** Loads the shop's general payment methods. */
export const loadGeneralMethods = (offers: (method: PayMethod) => boolean = () => true) =>
  loadMethods({}, (rows = []) => ({
    methods: rows.flatMap((row) => mapPayConfigToMethod(row) ?? []).filter(offers),
  }))

const defaultMethods = ['wallet', 'alipay', 'weChat']

/**
 * Loads the payment methods for a shipping order, whether new or still unpaid. Falls back to balance, Alipay and WeChat
 * if the shop has none for the country.
 */
export async function loadNewOrderMethods(country: string) {
  const scene = await loadSceneMethods(country)
  const isSetUp = !scene.data || scene.data.methods.length > 0
  return isSetUp ? scene : loadGeneralMethods(({ value }) => defaultMethods.includes(value))
}
