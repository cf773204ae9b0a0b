import { createElement, useEffect, useState, type ComponentType } from 'react'

import { loadView, readyView } from './elementRegistry'

/** An element's own view, as soon as its code is there. */
export function ElementView({ name, ...props }: { name: string; [property: string]: unknown }) {
  const [late, setLate] = useState<{ name: string; view?: ComponentType<any> }>()
  const view = readyView(name) ?? (late?.name === name ? late.view : undefined)

  useEffect(() => {
    if (readyView(name)) return
    let shown = true
    loadView(name).then(
      (fetched) => shown && fetched && setLate({ name, view: fetched }),
      (error) => console.warn(`The view of ${name} did not load:`, String(error)),
    )
    return () => {
      shown = false
    }
  }, [name])

  return view ? createElement(view, props) : null
}
