import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { Amount, ParcelOrder, ShippingFees } from '@/services/mainApi/types'
import { invalidateCache } from '@/services/requestCache'
import { sendOrVerify } from '@/services/sendOrVerify'
import { showAlert } from '@/utils/messages'
import { notifyListsChanged } from '@/utils/notifyListsChanged'

// Rules for shipping orders that several screens use.

/** Value of `orderProcessed` for orders that members pay before the parcels are packed. */
export const payFirst = 300

/** States of cancelled orders. */
export const cancelledStates = ['1200', '990']
export const isCancelled = ({ orderStatus }: Partial<ParcelOrder>) =>
  cancelledStates.includes(String(orderStatus))

/** Time in ms after which the back end's list of orders reflects a change. */
const listDelayMs = 1000

/**
 * Reloads the visible list of parcels or orders once the back end's lists reflect a change of a shipping order, unless
 * `isNeeded` returns `false` by then.
 */
export const notifyListsChangedLater = (isNeeded = () => true) =>
  void setTimeout(() => {
    if (!isNeeded()) return
    invalidateCache()
    notifyListsChanged()
  }, listDelayMs)

/** Cancels a shipping order. Shows no errors, since the caller does. */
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
  /** Last part of the label's translation key. */
  key: string
  amount: Amount | undefined
  /** JSON of the parcels that caused the fee. */
  detail?: string
}

/** Returns the additional fees of a quote or an order, in the order in which members see them. */
export const surchargesOf = (fees: ShippingFees): FeeLine[] => [
  { key: 'overWeightFee', amount: fees.overweightAmount, detail: fees.overweightAmountDetail },
  { key: 'overLengthFee', amount: fees.overlengthAmount, detail: fees.overlengthAmountDetail },
  { key: 'overMaterialFee', amount: fees.overmaterialAmount, detail: fees.overmaterialAmountDetail },
  { key: 'systemServiceFee', amount: fees.systemServiceAmount },
  { key: 'packingFee', amount: fees.packingAmount },
  { key: 'tailFreightFee', amount: fees.tailFreightAmount },
]

/** Whether a fee was charged for single parcels. Members can look up these parcels. */
export const isOnParcels = ({ key }: FeeLine) => key.startsWith('over')

interface PackageFee {
  packageAdvanceAmount?: Amount
  packageWarehouseRentalAmount?: Amount
  advanceAmount?: Amount
}

/** Shows the parts of the package fee in a dialog. */
export function explainPackageFee(fee: PackageFee, currencySymbol: string) {
  const parts: [string, Amount | undefined][] = [
    ['packageSurcharge', fee.packageAdvanceAmount],
    ['warehouseRentalFee', fee.packageWarehouseRentalAmount],
    ['advanceAmount', fee.advanceAmount],
  ]
  const lines = parts.map(([label, amount]) => `${$t(`text.${label}`)}: ${currencySymbol}${amount || '0'}`)
  showAlert($t('text.packageFee'), lines.join('\n'), [{ text: $t('actions.confirm') }])
}
