import { isSafeLink } from '@/base/safeLink'

/** Opens an address in a tab of its own and tells whether the browser allowed it. */
export async function openOutside(address: string): Promise<boolean> {
  const tab = isSafeLink(address) ? window.open(address, '_blank') : null
  if (tab) tab.opener = null
  return Boolean(tab)
}
