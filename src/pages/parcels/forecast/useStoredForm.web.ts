import { useEffect, useState } from 'react'

import { parseRecord } from '@/base/json'
import { expectedMemberId } from '@/base/session'

/** Keys of the forms that this page load has restored. */
const restored = new Set<string>()

/** Returns the stored form, or `undefined` if there is none or the browser blocks `sessionStorage`. */
function readForm<Form extends object>(key: string): Partial<Form> | undefined {
  try {
    return parseRecord<Form>(window.sessionStorage.getItem(key))
  } catch {}
}

/** Replaces the stored form; without `text`, removes it. Has no effect if `sessionStorage` is full or blocked. */
function storeForm(key: string, text?: string) {
  try {
    window.sessionStorage.removeItem(key)
    if (text) window.sessionStorage.setItem(key, text)
  } catch {}
}

/**
 * Like `useState`, but the form survives if the browser unloads or reloads the tab. Phones unload tabs while the member
 * copies a waybill number in another app. When the member leaves the form, its content is discarded as usual.
 */
export function useStoredForm<Form extends object>(name: string, emptyForm: Form) {
  const [key] = useState(() => `${name} ${expectedMemberId()}`)
  const [form, setForm] = useState<Form>(() =>
    restored.has(key) ? emptyForm : { ...emptyForm, ...readForm<Form>(key) },
  )
  useEffect(() => {
    restored.add(key)
    const text = JSON.stringify(form)
    storeForm(key, text === JSON.stringify(emptyForm) ? undefined : text)
  }, [key, form, emptyForm])
  // Unloading the tab unmounts nothing.
  useEffect(() => () => storeForm(key), [key])
  return [form, setForm] as const
}
