import { baseConfig } from '@/config/branding'
import { $t } from '@/i18n/language'

interface Inviter {
  inviteCode?: string
  realName?: string
}

/** Returns the URL at which new members download the app, with the code and name of the inviter. */
export function inviteLink(page: string, { inviteCode = '', realName }: Inviter): string {
  const name = realName || $t('text.appName')
  return `${page}?inviteCode=${encodeURIComponent(inviteCode)}&userInviteName=${encodeURIComponent(name)}`
}

/** The text of an invitation, always in Chinese. */
export const inviteText = (link: string, { inviteCode = '' }: Inviter) =>
  [`下载使用${baseConfig.appName}，海量好货，省钱小能手 :`, `邀请码 # ${inviteCode} #`, link].join('\n')
