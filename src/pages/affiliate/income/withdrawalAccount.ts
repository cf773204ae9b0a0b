import { unwrapData } from '@/services/response'
import { mallApi } from '@/services/mallApi'
import type { UserWithdrawal } from '@/services/mallApi/types'

/** The Alipay account among those to which a member's income can be paid. */
export const alipayOf = (accounts?: UserWithdrawal[]) =>
  accounts?.find(({ accountType }) => String(accountType) === '0')

const now = { reload: true }
const quietly = { quiet: true }

async function readAlipay(): Promise<UserWithdrawal | undefined> {
  return alipayOf(unwrapData(await mallApi.queryCurrentUser({}, now))?.dataList?.[0]?.userWithdrawalList)
}

export type AccountForm = Required<Pick<UserWithdrawal, 'account' | 'realName'>>

/**
 * Keeps the member's one Alipay account: a second one would be saved and never used. After a lost reply the record
 * itself tells whether it was. Whoever calls tells the member of a refusal.
 */
export async function saveAccount(
  form: AccountForm,
  confirmation: Pick<UserWithdrawal, 'mobileNo' | 'smsCode'>,
) {
  const known = await readAlipay()
  const record: UserWithdrawal = { ...(known && { id: known.id }), ...form, accountType: 0, ...confirmation }
  const save = known ? mallApi.updateUserWithdrawal : mallApi.saveUserWithdrawal
  try {
    return await save(record, quietly)
  } catch (error) {
    const saved = await readAlipay().catch(() => undefined)
    if (saved?.account === form.account && saved.realName === form.realName) return { success: true }
    throw error
  }
}
