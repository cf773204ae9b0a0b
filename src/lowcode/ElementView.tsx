import { createElement, useEffect, useState, type ComponentType } from 'react'

import { elementKind, loadView, readyView } from './elementRegistry'

interface ElementViewProps {
  name: string
  [property: string]: unknown
}

/** An element's own view, as soon as its code is there. */
export function ElementView({ name, ...props }: ElementViewProps) {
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

/** The same without a view in between where the code is there already, as it is for nearly all of a page. */
export function drawElement(place: 'page' | 'layout', { name, ...props }: ElementViewProps) {
  const kind = elementKind(name)
  if (!kind?.inside.includes(place)) return null
  return kind.view ? createElement(kind.view, props) : <ElementView name={name} {...props} />
}
