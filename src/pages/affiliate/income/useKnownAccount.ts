import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'
import type { UserWithdrawal } from '@/services/mallApi/types'

import { alipayOf, type AccountForm } from './withdrawalAccount'

/**
 * Loads the current Alipay account as the default of a form. `accounts` may be out of date: a member who then corrects
 * only the name would restore an old account.
 */
export function useKnownAccount(accounts?: UserWithdrawal[]): { known: AccountForm; loading: boolean } {
  const { data, loading } = useLoad(() => mallApi.queryCurrentUser({}))
  const member = data?.dataList?.[0]
  const known = alipayOf(member ? member.userWithdrawalList : accounts)
  return { known: { account: known?.account ?? '', realName: known?.realName ?? '' }, loading }
}
