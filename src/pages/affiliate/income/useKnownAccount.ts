import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'
import type { UserWithdrawal } from '@/services/mallApi/types'

import { alipayOf, type AccountForm } from './withdrawalAccount'

/**
 * The account as the mall has it now, to be corrected: it may have been changed in another tab since the client learned
 * of `accounts`, and whoever then corrected the name alone would bring the old one back.
 */
export function useKnownAccount(accounts?: UserWithdrawal[]): { known: AccountForm; loading: boolean } {
  const { data, loading } = useLoad(() => mallApi.queryCurrentUser({}))
  const member = data?.dataList?.[0]
  const known = alipayOf(member ? member.userWithdrawalList : accounts)
  return { known: { account: known?.account ?? '', realName: known?.realName ?? '' }, loading }
}
