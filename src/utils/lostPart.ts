import { $t } from '@/i18n/language'
import { isOutdated, openNewVersion } from '@/platform/clientFiles'

/** What a member reads where a part of the client did not come. */
export const lostPartText = () => $t(isOutdated() ? 'messages.pageUpdated' : 'messages.networkError')

/** His "refresh". Where the part is gone, only the new version helps, and he has read what that costs. */
export const fetchLostPart = (retry: () => void) => (isOutdated() ? openNewVersion() : retry())
