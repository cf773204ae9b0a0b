/*
 * Combines the balance and the list of payment methods into one object for payment screens. The
 * two load independently: `loading` and `loadingError` describe the methods, `retryFund` the
 * balance, and `refresh` reloads both at once.
 */
import { loadGeneralMethods, payTypes, parseOtherConfig, type PayMethod } from './payMethods'
import { useFundInfo } from './useFundInfo'
import { usePayMethods } from './usePayMethods'

type OtherConfig = Record<string, any>

/** The member's balance for shipping, and the shop's general payment methods. `offers` filters the methods. */
export function usePaymentAndBalance(offers?: (method: PayMethod) => boolean) {
  const { fundInfo, balance, refreshFund, retryFund } = useFundInfo()
  const list = usePayMethods(() => loadGeneralMethods(offers))

  const otherConfigOf = (payType: string): OtherConfig | undefined => {
    // If several methods share a pay type, the last one counts. The result is `undefined` without
    // such a method, but an empty object if its settings parse to nothing, so callers can tell the
    // two apart.
    const method = list.methods.findLast(({ raw }) => String(raw?.payType) === payType)
    return method?.raw && (parseOtherConfig<OtherConfig>(method.raw) ?? {})
  }
  return {
    loading: list.loading,
    loadingError: list.loadingError,
    paymentMethods: list.methods,
    selectPayment: list.selected?.value ?? '',
    setSelectPayment: list.choose,
    fundInfo,
    balance,
    retryFund,
    async refresh() {
      await Promise.all([refreshFund(), list.reload()])
    },
    // The settings of the providers, which only tenants' code reads.
    wxpayOtherConfig: otherConfigOf(payTypes.weChat),
    alipayOtherConfig: otherConfigOf(payTypes.alipay),
    jkopayOtherConfig: otherConfigOf(payTypes.jkopay),
    ecpayOtherConfig: otherConfigOf(payTypes.ecpay),
  }
}
