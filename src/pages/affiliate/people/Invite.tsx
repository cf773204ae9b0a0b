/*
 * Loads the share posters and the member's record independently, builds the invitation link from
 * the store and that record, and leaves display, saving and sharing to `InvitePosters`.
 */
import { useLoad } from '@/components/useLoad'
import { qebCollectionSite, siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { useAppSelector } from '@/store/hooks'
import { navigationService } from '@/utils/navigationService'

import { inviteLink } from './invitation'
import { firstPosters, InvitePosters } from './InvitePosters'

/** Invitation posters for agents. */
export default function Invite() {
  const user = useAppSelector((state) => state.user)
  const posters = useLoad(() => mainApi.getAppShareList(firstPosters))
  const member = useLoad(() => mainApi.queryCollectionCurrentUser({}))
  // Empty until the record has loaded. The caption and `hasCode` read this value alone, so the QR
  // code waits for the record even if the store already has a code.
  const inviteCode = member.data?.inviteCode ?? ''
  // The member's record in the store may lack the invitation code.
  const inviter = { ...user, inviteCode: user.inviteCode || inviteCode }
  // The code in the store wins over the loaded one; the link follows as soon as either arrives.
  const link = inviteLink(`${qebCollectionSite}/pages/loginSon/AppDownloadPage`, inviter)
  const title = $t('proxy.agentPromotion')
  return (
    <InvitePosters
      title={title}
      rightText={$t('proxy.proxyCenter')}
      onRightClick={() => navigationService.navigate('ProxyCenter')}
      posters={posters}
      member={member}
      code={{ link, hasCode: Boolean(inviteCode), caption: `${$t('proxy.id')}:${inviteCode}` }}
      box={[75, 80]}
      text={link}
      description={title}
      hidesWechat={siteConfigs.isDisabledWechatShare}
      savedText={$t('proxy.saveSuccess')}
      lineText={$t('proxy.imageSavedToAlbum')}
      lineButton={$t('proxy.confirm')}
    />
  )
}
