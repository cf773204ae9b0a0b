import { $t } from '@/i18n/language'
import type { ApiResponse } from '@/services/envelope'
import { mainApi } from '@/services/mainApi'
import type { ShopPaymentConfig } from '@/services/mainApi/types'
import { inShopCurrency } from '@/store/shopRecord'

/** The ways to pay, as the back end writes them. */
export const payTypes = {
  wallet: '100',
  offline: '400',
  taobao: '500',
  weChat: '600',
  alipay: '700',
  jkopay: '900',
  ecpay: '1000',
  paypal: '1200',
}

/** A way to pay as the pay screens offer it. */
export interface PayMethod extends Omit<ShopPaymentConfig, 'payType'> {
  /** Tells the methods of a list apart. */
  value: string
  name: string
  imgKey: string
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
  value: string
  imgKey: string
  /** Of the general list, which does not offer every type. */
  label?: () => string
  generalImgKey?: string
}

const looks: Record<string, Look | undefined> = {
  [payTypes.wallet]: { value: 'wallet', imgKey: 'wallet', label: () => $t('text.walletPay') },
  [payTypes.offline]: {
    value: 'offline',
    imgKey: 'purse',
    generalImgKey: 'wallet',
    label: () => $t('offline.offlineBankPayment'),
  },
  [payTypes.taobao]: { value: 'taobao', imgKey: 'taobaoIcon' },
  [payTypes.weChat]: { value: 'weChat', imgKey: 'wechatPay', label: () => $t('text.wechatPay') },
  [payTypes.alipay]: { value: 'alipay', imgKey: 'alipayIcon', label: () => $t('text.alipay') },
  [payTypes.jkopay]: { value: 'jkopay', imgKey: 'jkopayIcon', label: () => $t('text.jkopay') },
  [payTypes.ecpay]: { value: 'ecpay', imgKey: 'ecpayIcon', label: () => $t('text.ecpay') },
  [payTypes.paypal]: { value: 'paypal', imgKey: 'paypalIcon', label: () => $t('text.paypal') },
}

/** A method of the shop's general list, or nothing for types that it does not offer. */
export function mapPayConfigToMethod(config?: ShopPaymentConfig | null): PayMethod | undefined {
  const look = looks[String(config?.payType)]
  if (!config || !look?.label) return undefined
  return {
    name: look.label(),
    value: look.value,
    imgKey: look.generalImgKey ?? look.imgKey,
    serviceChargeType: config.serviceChargeType ?? '',
    serviceChargeConfig: config.serviceChargeConfig,
    payCurrencyCode: config.payCurrencyCode,
    raw: config,
  }
}

/** The pay type code by which the back end knows a method. */
export const payTypeOf = ({ payType, raw }: PayMethod) => String(payType || raw?.payType || payTypes.wallet)

/** Provider settings of a configuration, or nothing when they cannot be read. */
export function readOtherConfig<Config extends object>({ otherConfigJson }: ShopPaymentConfig) {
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

export function readSceneMethods(rows: ShopPaymentConfig[] = []): OfferedMethods {
  const offered = rows.filter(({ payType }) => typeof payType === 'string' && looks[payType])
  const taobao = offered
    .filter(({ payType }) => payType === payTypes.taobao)
    .map(readOtherConfig<TaobaoPayConfig>)
  return {
    methods: offered
      .map((row) => {
        const { value, imgKey } = looks[row.payType]!
        return {
          ...row,
          value,
          imgKey,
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
  const reply = await inShopCurrency(() => mainApi.geyShopPayMode({ param }))
  return { ...reply, data: reply?.success === false ? undefined : read(reply?.data?.dataList) }
}

/** How the shop lets members pay shipping orders to a country. */
export const loadSceneMethods = (country: string) =>
  askForMethods({ paymentSceneCode: shippingOrders, country }, readSceneMethods)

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
