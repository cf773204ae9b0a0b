import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'

/** The member's gold record: the balance and the bank card. */
export const useGoldFund = (asked?: unknown[]) =>
  useLoad((how) => mallApi.queryByUserId({ param: {} }, how), asked)
