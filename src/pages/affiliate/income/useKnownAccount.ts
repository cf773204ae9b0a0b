import { useLoad } from '@/components/useLoad'
import { mallApi } from '@/services/mallApi'
import type { UserWithdrawal } from '@/services/mallApi/types'

import { alipayOf, type AccountForm } from './withdrawalAccount'

/** Loads the current Alipay account to prefill a form. `accounts` is only a fallback, since it may be out of date. */
export function useKnownAccount(accounts?: UserWithdrawal[]): { known: AccountForm; loading: boolean } {
  const { data, loading } = useLoad(() => mallApi.queryCurrentUser({}))
  const member = data?.dataList?.[0]
  const known = alipayOf(member ? member.userWithdrawalList : accounts)
  return { known: { account: known?.account ?? '', realName: known?.realName ?? '' }, loading }
}
