import type { Notice } from '@/services/mainApi/types'
import { urlToPage } from '@/utils/linkAction'

/** Opens the link of a notice that has no text of its own; false when there is a text to show. */
export function followNotice({ content, linkArg }: Notice): boolean {
  if (content || !linkArg) return false
  urlToPage({ type: 'link', value: linkArg })
  return true
}
