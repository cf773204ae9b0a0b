import { $on } from '@/base/events'
import type { UserState } from '@/config/stateTypes'

import { checkPackageNoticeMessageTip } from './parcelNotice'
import { askToSignIn } from './signInAgain'
import { setCid, setMallCid } from './push'

$on('sign-in-wanted', askToSignIn)

// The API tables tell of a sign-in; what it means for the device and the screens happens here.

$on<Partial<UserState>>('member-signed-in', (member) => {
  checkPackageNoticeMessageTip(member)
  if (member?.id) setCid(member.id)
})
$on<string | number>('mall-member-signed-in', (id) => {
  setMallCid(id)
})
