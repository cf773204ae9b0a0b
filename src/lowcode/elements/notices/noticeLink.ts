import type { Notice } from '@/services/mainApi/types'
import { urlToPage } from '@/utils/linkAction'

/** Opens the link of a notice. Returns `false` if the notice has a text to show instead, or no link. */
export function followNotice({ content, linkArg }: Notice): boolean {
  if (content || !linkArg) return false
  urlToPage({ type: 'link', value: linkArg })
  return true
}
