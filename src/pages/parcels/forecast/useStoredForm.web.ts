import { useEffect, useState } from 'react'

import { parseRecord } from '@/base/json'
import { expectedMemberId } from '@/base/session'

/** Keys of the forms that have been open since the browser tab was loaded. A form is restored only the first time. */
const opened = new Set<string>()

const memberKey = (name: string) => `${name} ${expectedMemberId()}`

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
 * Like `useState`, but the form survives if the browser reloads or unloads the tab, as phones do while the member copies
 * a waybill number in another app. Leaving the form discards its content.
 */
export function useStoredForm<Form extends object>(name: string, emptyForm: Form) {
  const [form, setForm] = useState<Form>(() => {
    const key = memberKey(name)
    return opened.has(key) ? emptyForm : { ...emptyForm, ...readForm<Form>(key) }
  })
  useEffect(() => {
    const key = memberKey(name)
    opened.add(key)
    const text = JSON.stringify(form)
    // Nothing is stored for visitors: only members can send the form.
    if (!expectedMemberId() || text === JSON.stringify(emptyForm)) return
    storeForm(key, text)
    // Unloading the tab unmounts nothing.
    return () => storeForm(key)
  }, [name, form, emptyForm])
  return [form, setForm] as const
}
