import { localStorage } from '@/base/storage'

import { lastCopied } from './lastCopied'

/** Copies a text without the Clipboard API, which browsers block without HTTPS and in some frames. */
function copySelection(text: string) {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  document.body.appendChild(field)
  field.select()
  // Older versions of iOS ignore `select()`.
  field.setSelectionRange(0, text.length)
  const isCopied = document.execCommand('copy')
  field.remove()
  if (!isCopied) throw new Error('The browser blocks the clipboard')
}

export async function copy(text: string): Promise<void> {
  lastCopied.text = text
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    copySelection(text)
  }
}

const hasAskedKey = 'hasAskedForClipboard'

/**
 * Whether the app may read the clipboard: not in Safari and Firefox, which would ask the member each time. Chrome
 * remembers the answer, and the app lets it ask once.
 */
export async function canReadClipboard(): Promise<boolean> {
  try {
    const { state } = await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })
    if (state !== 'prompt') return state === 'granted'
  } catch {
    return false
  }
  // Chrome doesn't ask while the page has no focus.
  if (localStorage.getItem(hasAskedKey) || !document.hasFocus()) return false
  localStorage.setItem(hasAskedKey, '1')
  return true
}
