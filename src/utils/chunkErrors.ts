import { $t } from '@/i18n/language'
import { isOutdated, reloadPage } from '@/platform/chunkLoader'

/** Returns the text to show if a chunk failed to load. */
export const chunkErrorText = () => $t(isOutdated() ? 'messages.pageUpdated' : 'messages.networkError')

/**
 * Retries to load a chunk, or reloads the browser tab if the chunk belongs to an old release. `chunkErrorText` has
 * announced the reload.
 */
export const retryChunk = (retry: () => void) => (isOutdated() ? reloadPage() : retry())
