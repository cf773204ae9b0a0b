import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'

/** Loads the member's gold record, with the balance and the bank card. */
export const useGoldFund = (dependencies?: unknown[]) =>
  useLoad((options) => mallApi.queryByUserId({ param: {} }, options), dependencies)
