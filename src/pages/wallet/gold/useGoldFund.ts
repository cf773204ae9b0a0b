import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'

/** Loads the member's gold record, with the balance and the bank card. */
export const useGoldFund = (asked?: unknown[]) =>
  useLoad((how) => mallApi.queryByUserId({ param: {} }, how), asked)
