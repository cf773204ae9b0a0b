import { $emit } from '@/base/events'

/** Blocks the screen during an operation that must not be interrupted. Call `hidePageLoading` after errors, too. */
export const showPageLoading = (text?: string) => $emit('PAGE_LOADING_SHOW', { text })

export const hidePageLoading = () => $emit('PAGE_LOADING_HIDE')
