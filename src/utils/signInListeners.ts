import { $on } from '@/base/events'

import { checkPackageNoticeMessageTip } from './parcelNotice'
import { promptSignIn } from './signInPrompt'
import { setCid, setMallCid } from './push'

$on('sign-in-wanted', promptSignIn)

// The API tables tell of a sign-in; what it means for the device and the screens happens here.

$on('member-signed-in', (member) => {
  checkPackageNoticeMessageTip(member)
  if (member?.id) setCid(member.id)
})
$on('mall-member-signed-in', (id) => {
  setMallCid(id)
})
