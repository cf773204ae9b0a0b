import type { UserState } from '@/config/stateTypes'

const [taobao, taobaoCommission] = [3, 1]

/** How the member's Taobao account stands: whether it is bound, and whether purchases earn no commission all the same. */
export function taobaoBinding({
  extendList,
  userAuthPlatformList,
}: Pick<UserState, 'extendList' | 'userAuthPlatformList'>) {
  const isBound = Boolean(extendList?.some(({ thirdParty }) => Number(thirdParty) === taobao))
  const isAuthorised = userAuthPlatformList?.some((one) => Number(one?.authPlatform) === taobaoCommission)
  return { isBound, needsRenewal: isBound && !isAuthorised }
}
