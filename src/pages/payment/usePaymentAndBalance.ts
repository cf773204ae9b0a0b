import { loadGeneralMethods, type PayMethod } from './payMethods'
import { useFundInfo } from './useFundInfo'
import { usePayMethods } from './usePayMethods'

/** The member's balance for shipping, and the shop's general payment methods. `offers` filters the methods. */
export function usePaymentAndBalance(offers?: (method: PayMethod) => boolean) {
  const { fundInfo, balance, refreshFund, retryFund } = useFundInfo()
  const list = usePayMethods(() => loadGeneralMethods(offers))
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
  }
}
