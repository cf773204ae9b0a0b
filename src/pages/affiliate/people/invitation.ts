import { baseConfig } from '@/config/branding'
import { $t } from '@/i18n/language'

interface Inviter {
  inviteCode?: string
  realName?: string
}

/** Where a new member gets the app, with the code of who has invited them. The site's address comes as it is. */
export function inviteLink(page: string, { inviteCode = '', realName }: Inviter): string {
  const name = realName || $t('text.appName')
  return `${page}?inviteCode=${encodeURIComponent(inviteCode)}&userInviteName=${encodeURIComponent(name)}`
}

/** What friends read: the same in every language of the client. */
export const inviteText = (link: string, { inviteCode = '' }: Inviter) =>
  [`下载使用${baseConfig.appName}，海量好货，省钱小能手 :`, `邀请码 # ${inviteCode} #`, link].join('\n')
