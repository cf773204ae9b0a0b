import { $on } from '@/base/events'

import { checkPackageNoticeMessageTip } from './parcelNotice'
import { promptSignIn } from './signInPrompt'
import { setCid, setMallCid } from './push'

$on('sign-in-wanted', promptSignIn)

// `services` emits these events because it must not import `utils`.

$on('member-signed-in', (member) => {
  checkPackageNoticeMessageTip(member)
  if (member?.id) setCid(member.id)
})
$on('mall-member-signed-in', (id) => {
  setMallCid(id)
})
