import { $t } from '@/i18n/language'
import { isOutdated, reloadPage } from '@/platform/chunkLoader'

/** What a member reads where a part of the client did not come. */
export const chunkErrorText = () => $t(isOutdated() ? 'messages.pageUpdated' : 'messages.networkError')

/** His "refresh". Where the part is gone, only the new version helps, and he has read what that costs. */
export const retryChunk = (retry: () => void) => (isOutdated() ? reloadPage() : retry())
