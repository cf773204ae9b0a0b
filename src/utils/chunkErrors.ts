import { $t } from '@/i18n/language'
import { isOutdated, reloadPage } from '@/platform/chunkLoader'

/** Text to show if a chunk failed to load. */
export const chunkErrorText = () => $t(isOutdated() ? 'messages.pageUpdated' : 'messages.networkError')

/** Retries, or reloads the browser tab if the chunk belongs to an old release. The text has announced the reload. */
export const retryChunk = (retry: () => void) => (isOutdated() ? reloadPage() : retry())
