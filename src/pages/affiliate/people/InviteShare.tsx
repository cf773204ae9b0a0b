/*
 * Loads the mall's posters, refreshes the mall user in the store, and passes both to
 * `InvitePosters` with a ready-made invitation text.
 */
import { useLoad } from '@/components/useLoad'
import { nowSite } from '@/config/site'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { getInfoToMallUserInfo } from '@/store/user'

import { inviteLink, inviteText } from './invitation'
import { firstPosters, InvitePosters } from './InvitePosters'

/** Invitation posters for the affiliate mall. */
export default function InviteShare() {
  const dispatch = useAppDispatch()
  // The link, caption and QR code read the store, not the result of `member`. A user who is
  // already stored can therefore share while the refresh is still running.
  const mallUser = useAppSelector((state) => state.user.mallUserInfo)
  const posters = useLoad(() => mallApi.getAppShareList(firstPosters))
  // `unwrap` throws if the action was rejected, so the load fails instead of yielding an empty
  // user.
  const member = useLoad(async () => {
    const data = await dispatch(getInfoToMallUserInfo()).unwrap()
    return { success: Boolean(data.id), data }
  })
  // The path is appended without a slash, so `nowSite` must end with one.
  const link = inviteLink(`${nowSite}pages/mall/loginSon/AppDownload`, mallUser)
  const text = inviteText(link, mallUser)
  return (
    <InvitePosters
      title={$t('invite.邀请好友一起购物')}
      posters={posters}
      member={{ ...member, loading: member.loading && !mallUser.id }}
      code={{ link, hasCode: Boolean(mallUser.inviteCode), caption: `ID:${mallUser.inviteCode ?? ''}` }}
      text={text}
      description={text}
      savedText={$t('messages.saveSuccess')}
      lineText={$t('messages.saveSuccess')}
      lineButton={$t('common.confirm')}
      isPinned
    />
  )
}
