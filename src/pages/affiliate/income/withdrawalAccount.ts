import { unwrapData } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { UserWithdrawal } from '@/services/mallApi/types'

/** Returns the member's Alipay account. */
export const alipayOf = (accounts?: UserWithdrawal[]) =>
  accounts?.find(({ accountType }) => String(accountType) === '0')

const uncached = { reload: true }
const withoutToast = { quiet: true }

async function loadAlipay(): Promise<UserWithdrawal | undefined> {
  return alipayOf(unwrapData(await mallApi.queryCurrentUser({}, uncached))?.dataList?.[0]?.userWithdrawalList)
}

export type AccountForm = Required<Pick<UserWithdrawal, 'account' | 'realName'>>

/**
 * Saves the member's Alipay account. Updates an existing account, since a second account would never be used. The
 * caller shows error responses.
 */
export async function saveAccount(
  form: AccountForm,
  confirmation: Pick<UserWithdrawal, 'mobileNo' | 'smsCode'>,
) {
  const existing = await loadAlipay()
  const record: UserWithdrawal = {
    ...(existing && { id: existing.id }),
    ...form,
    accountType: 0,
    ...confirmation,
  }
  const save = existing ? mallApi.updateUserWithdrawal : mallApi.saveUserWithdrawal
  try {
    return await save(record, withoutToast)
  } catch (error) {
    const saved = await loadAlipay().catch(() => undefined)
    if (saved?.account === form.account && saved.realName === form.realName) return { success: true }
    throw error
  }
}
