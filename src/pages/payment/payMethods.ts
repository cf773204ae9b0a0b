import type { ImageName } from '@/config/imageSources'
import { $t } from '@/i18n/language'
import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { ShopPaymentConfig } from '@/services/mainApi/types'
import { withShopLoaded } from '@/store/shopRecord'

/** The ways to pay, as the back end writes them. The compiler names the tables in which a new one needs a row. */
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
/** The member pays these in a provider's app or on its page. */
export type ProviderPayType = Exclude<PayType, (typeof withoutProvider)[number]>
export const isAtProvider = (payType: PayType): payType is ProviderPayType =>
  !(withoutProvider as readonly PayType[]).includes(payType)

/** A way to pay as the pay screens offer it. */
export interface PayMethod extends Omit<ShopPaymentConfig, 'payType'> {
  /** Tells the methods of a list apart. */
  value: MethodKey
  name: string
  imgKey: ImageName
  /** Set on methods of a destination; those of the shop's general list have it in `raw`. */
  payType?: string
  raw?: ShopPaymentConfig
}

/** How members pay through an order in the shop's Taobao store. */
export interface TaobaoPayConfig {
  taobaoShopName?: string
  taobaoItemCommand?: string
  taobaoShopLink?: string
  taobaoDefaultItemLink?: string
  remark?: string
}

interface Look {
  imgKey: ImageName
  /** Of the general list; nothing for what that does not offer. */
  label: (() => string) | undefined
  generalImgKey?: ImageName
}

const looks: Record<MethodKey, Look> = {
  wallet: { imgKey: 'wallet', label: () => $t('text.walletPay') },
  offline: { imgKey: 'purse', generalImgKey: 'wallet', label: () => $t('offline.offlineBankPayment') },
  taobao: { imgKey: 'taobaoIcon', label: undefined },
  weChat: { imgKey: 'wechatPay', label: () => $t('text.wechatPay') },
  alipay: { imgKey: 'alipayIcon', label: () => $t('text.alipay') },
  jkopay: { imgKey: 'jkopayIcon', label: () => $t('text.jkopay') },
  ecpay: { imgKey: 'ecpayIcon', label: () => $t('text.ecpay') },
  paypal: { imgKey: 'paypalIcon', label: () => $t('text.paypal') },
}

/** Nothing for types that this client does not know. */
const keyOf = (payType: unknown) =>
  (Object.keys(payTypes) as MethodKey[]).find((key) => payTypes[key] === payType)

/** A method of the shop's general list, or nothing for types that it does not offer. */
export function mapPayConfigToMethod(config?: ShopPaymentConfig | null): PayMethod | undefined {
  const value = keyOf(String(config?.payType))
  if (!config || !value) return undefined
  const { label, imgKey, generalImgKey = imgKey } = looks[value]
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

/** The pay type code by which the back end knows a method. */
export const payTypeOf = ({ value }: Pick<PayMethod, 'value'>) => payTypes[value]

/** Provider settings of a configuration, or nothing when they cannot be read. */
export function parseOtherConfig<Config extends object>({ otherConfigJson }: ShopPaymentConfig) {
  try {
    return (JSON.parse(otherConfigJson || '{}') ?? {}) as Config
  } catch (error) {
    console.warn('The settings of a pay method cannot be read:', String(error))
    return undefined
  }
}

export interface OfferedMethods {
  methods: PayMethod[]
  /** Nothing without readable settings for Taobao. */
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
          imgKey: looks[value].imgKey,
          name: row.payTypeDisplay ?? '',
          displaySeq: Number(row.displaySeq ?? 0),
        }
      })
      .sort((one, other) => other.displaySeq - one.displaySeq),
    taobao: taobao.findLast(Boolean),
  }
}

const shippingOrders = 2

async function askForMethods(
  param: object,
  read: (rows?: ShopPaymentConfig[]) => OfferedMethods,
): Promise<ApiResponse<OfferedMethods>> {
  const reply = await withShopLoaded(() => mainApi.geyShopPayMode({ param }))
  return { ...reply, data: reply?.success === false ? undefined : read(reply?.data?.dataList) }
}

/** How the shop lets members pay shipping orders to a country. */
export const loadSceneMethods = (country: string) =>
  askForMethods({ paymentSceneCode: shippingOrders, country }, parseSceneMethods)

/** How the shop lets members pay in general. */
export const loadGeneralMethods = (offers: (method: PayMethod) => boolean = () => true) =>
  askForMethods({}, (rows = []) => ({
    methods: rows.flatMap((row) => mapPayConfigToMethod(row) ?? []).filter(offers),
  }))

const usualMethods = ['wallet', 'alipay', 'weChat']

/** For a new shipping order: where the shop has set up nothing for the destination, the usual ones serve. */
export async function loadNewOrderMethods(country: string) {
  const scene = await loadSceneMethods(country)
  const isSetUp = !scene.data || scene.data.methods.length > 0
  return isSetUp ? scene : loadGeneralMethods(({ value }) => usualMethods.includes(value))
}
