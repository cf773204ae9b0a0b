import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { Amount, ParcelOrder, ShippingFees } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { showAlert } from '@/utils/messages'

// What several screens know of shipping orders.

/** `orderProcessed` of orders that the member pays before they are packed. */
export const payFirst = 300

/** Order states, as the back end's lists take them. */
export const cancelledStates = ['1200', '990']
export const isCancelled = ({ orderStatus }: Partial<ParcelOrder>) =>
  cancelledStates.includes(String(orderStatus))

/** Whoever calls this tells the member of a refusal. */
export const cancelOrder = ({ id, orderCode = '' }: ParcelOrder) =>
  sendOrVerify(
    () => mainApi.cancelQzUserOrder({ orderCode }, { quiet: true }),
    async () => isCancelled((await mainApi.getParceOrderDetailInfo({ id }, { quiet: true })).data ?? {}),
  )

const packingMethods: Record<string, string | undefined> = {
  100: 'removeExpressPackage',
  200: 'removeExpressPackageAndProductPackage',
  300: 'keepAllPackaging',
  400: 'letWarehouseDecide',
}

export function packingMethod({ orderProcessed }: Partial<ParcelOrder>): string {
  const key = packingMethods[String(orderProcessed)]
  return key ? $t(`common.prompt.${key}`) : ''
}

interface FeeLine {
  /** Of its label in the tables of texts. */
  key: string
  amount: Amount | undefined
  /** JSON text: the parcels on which it was charged. */
  detail?: string
}

/** What some quotes and orders cost beside their freight, in the order in which members read it. */
export const surchargesOf = (fees: ShippingFees): FeeLine[] => [
  { key: 'overWeightFee', amount: fees.overweightAmount, detail: fees.overweightAmountDetail },
  { key: 'overLengthFee', amount: fees.overlengthAmount, detail: fees.overlengthAmountDetail },
  { key: 'overMaterialFee', amount: fees.overmaterialAmount, detail: fees.overmaterialAmountDetail },
  { key: 'systemServiceFee', amount: fees.systemServiceAmount },
  { key: 'packingFee', amount: fees.packingAmount },
  { key: 'tailFreightFee', amount: fees.tailFreightAmount },
]

/** Fees on single parcels, which can be looked into. */
export const isOnParcels = ({ key }: FeeLine) => key.startsWith('over')

interface PackageFee {
  packageAdvanceAmount?: Amount
  packageWarehouseRentalAmount?: Amount
  advanceAmount?: Amount
}

/** Tells the member what the package fee of an order or a quote is made of. */
export function explainPackageFee(fee: PackageFee, currencySymbol: string) {
  const parts: [string, Amount | undefined][] = [
    ['packageSurcharge', fee.packageAdvanceAmount],
    ['warehouseRentalFee', fee.packageWarehouseRentalAmount],
    ['advanceAmount', fee.advanceAmount],
  ]
  const lines = parts.map(([label, amount]) => `${$t(`text.${label}`)}: ${currencySymbol}${amount || '0'}`)
  showAlert($t('text.packageFee'), lines.join('\n'), [{ text: $t('actions.confirm') }])
}
