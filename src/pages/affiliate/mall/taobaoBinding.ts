import type { UserState } from '@/config/stateTypes'

const [taobao, taobaoCommission] = [3, 1]

/**
 * Returns whether the member's Taobao account is bound, and whether it still needs the authorisation to earn
 * commission.
 */
export function taobaoBinding({
  extendList,
  userAuthPlatformList,
}: Pick<UserState, 'extendList' | 'userAuthPlatformList'>) {
  const isBound = Boolean(extendList?.some(({ thirdParty }) => Number(thirdParty) === taobao))
  const isAuthorised = userAuthPlatformList?.some((one) => Number(one?.authPlatform) === taobaoCommission)
  return { isBound, needsRenewal: isBound && !isAuthorised }
}
