import { Component, createElement, useEffect, useState, type ComponentType, type ReactNode } from 'react'

import { firstToUpper1 } from '@/base/text'
import { retryImport } from '@/base/retryImport'
import { fetchPicture } from '@/platform/imageMemory'

export interface ElementKind {
  view?: ComponentType<any>
  /** Fetches the view: `() => import('./elements/Name').then((file) => file.Name)`. */
  load?: () => Promise<ComponentType<any>>
  /** Where designs may place the type: on pages, in custom layouts, by its name in an `OriginalComponentsItem`. */
  inside: ('page' | 'layout' | 'byName')[]
  /** Reads no page data but what its configuration names, so that other changes need not draw it anew. */
  readsByConfig?: boolean
  /** The picture that the view shows first. */
  firstPicture?: (config: any) => string | undefined
}

// Elements hold layouts that hold elements: views are looked up here, since they cannot import one another.
const kinds = new Map<string, ElementKind>()

/** Makes element types known, each by its component name. */
export function registerElements(table: Record<string, ElementKind>) {
  for (const [name, kind] of Object.entries(table)) kinds.set(name, kind)
}

export const elementKind = (name: string) => kinds.get(name)

const loaded = new Map<string, ComponentType<any>>()
const readyView = (name: string) => kinds.get(name)?.view ?? loaded.get(name)

async function loadView(name: string) {
  const view = readyView(name) ?? (await kinds.get(name)?.load?.())
  if (view) loaded.set(name, view)
  return view
}

/** Fetches the views of several elements; what fails is tried again when it is drawn. */
export const loadViewsOf = (elements: { type?: string }[]) =>
  Promise.allSettled(elements.map(({ type = '' }) => loadView(firstToUpper1(type))))

/** Fetches the first picture of a page that is about to open: usually the largest thing that a member sees. */
export function fetchFirstPicture(elements: { type?: string; config?: object }[]) {
  for (const { type = '', config } of elements) {
    const address = config && kinds.get(firstToUpper1(type))?.firstPicture?.(config)
    if (address) return fetchPicture(address)
  }
}

interface NamedView {
  name: string
  [property: string]: unknown
}

interface BoundaryProps {
  name: string
  config: unknown
  children: ReactNode
}

/** Headers and tabs stand outside the frames of elements. One that fails leaves the rest of its page alone, too. */
class ViewBoundary extends Component<BoundaryProps, { config?: unknown; failed: boolean }> {
  state = { failed: false }

  static getDerivedStateFromError = () => ({ failed: true })

  // The shop may have mended its design.
  static getDerivedStateFromProps = ({ config }: BoundaryProps, state: { config?: unknown }) =>
    state.config === config ? null : { config, failed: false }

  componentDidCatch(error: Error) {
    console.error(`The view of ${this.props.name} failed:`, error.message)
  }

  render() {
    return this.state.failed ? null : this.props.children
  }
}

/** An element's own view, as soon as its code is there. */
export function ElementView({ name, ...props }: NamedView) {
  const [late, setLate] = useState<{ name: string; view?: ComponentType<any> }>()
  const view = readyView(name) ?? (late?.name === name ? late.view : undefined)

  useEffect(() => {
    // The code may have come since the first drawing, with another element of the same kind: then it is drawn now.
    if (view) return
    let shown = true
    void retryImport(() => loadView(name)).then(
      (fetched) => shown && fetched && setLate({ name, view: fetched }),
    )
    return () => {
      shown = false
    }
  }, [name, view])

  return view ? (
    <ViewBoundary name={name} config={props.config}>
      {createElement(view, props)}
    </ViewBoundary>
  ) : null
}

type Place = ElementKind['inside'][number]

const reported = new Set<string>()

/** Without the warning, developers see an empty frame and no reason for it. */
function warnMisplaced(name: string, place: Place, { inside }: ElementKind) {
  const key = `${name} ${place}`
  if (!__DEV__ || reported.has(key)) return
  reported.add(key)
  console.warn(`"${name}" can't be placed here (${place}): elementTable.ts allows [${inside.join(', ')}]`)
}

/** The same without a view in between where the code is there already, as it is for nearly all of a page. */
export function drawElement(place: Place, { name, ...props }: NamedView) {
  const kind = kinds.get(name)
  if (!kind?.inside.includes(place)) {
    if (kind) warnMisplaced(name, place, kind)
    return null
  }
  return kind.view ? createElement(kind.view, props) : <ElementView name={name} {...props} />
}
