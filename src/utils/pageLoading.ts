import { $emit } from '@/base/events'

/** Covers the screen while something runs that must not be disturbed; hide it on every way out. */
export const showPageLoading = (text?: string) => $emit('PAGE_LOADING_SHOW', { text })

export const hidePageLoading = () => $emit('PAGE_LOADING_HIDE')
