import { Component, createElement, useEffect, useState, type ComponentType, type ReactNode } from 'react'

import { firstToUpper1 } from '@/base/text'
import { retryImport } from '@/base/retryImport'
import { fetchPicture } from '@/platform/imageMemory'

export interface ElementKind {
  view?: ComponentType<any>
  /** Loads the view's chunk: `() => import('./elements/Name').then((file) => file.Name)`. */
  load?: () => Promise<ComponentType<any>>
  /** Where page designs may use the type: in pages, in custom layouts, or by name in an `OriginalComponentsItem`. */
  inside: ('page' | 'layout' | 'byName')[]
  /** Whether the view reads only the page data that its configuration names. Other changes then don't re-render it. */
  readsByConfig?: boolean
  /** URL of the first image that the view shows, to prefetch it. */
  firstPicture?: (config: any) => string | undefined
}

// Elements contain layouts, which contain elements. Views are looked up by name to avoid this import cycle.
const kinds = new Map<string, ElementKind>()

/** Registers element types by component name. */
export function registerElements(table: Record<string, ElementKind>) {
  for (const [name, kind] of Object.entries(table)) kinds.set(name, kind)
}

export const elementKind = (name: string) => kinds.get(name)

const loadedViews = new Map<string, ComponentType<any>>()
const readyView = (name: string) => kinds.get(name)?.view ?? loadedViews.get(name)

async function loadView(name: string) {
  const view = readyView(name) ?? (await kinds.get(name)?.load?.())
  if (view) loadedViews.set(name, view)
  return view
}

/** Prefetches the views of elements. `ElementView` retries views that failed to load. */
export const loadViewsOf = (elements: { type?: string }[]) =>
  Promise.allSettled(elements.map(({ type = '' }) => loadView(firstToUpper1(type))))

/** Prefetches the first image of a page, usually the largest element that members see. */
export function fetchFirstPicture(elements: { type?: string; config?: object }[]) {
  for (const { type = '', config } of elements) {
    const url = config && kinds.get(firstToUpper1(type))?.firstPicture?.(config)
    if (url) return fetchPicture(url)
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

/** Error boundary for headers and tabs, which the error boundary in `connectElement` doesn't cover. */
class ViewBoundary extends Component<BoundaryProps, { config?: unknown; failed: boolean }> {
  state = { failed: false }

  static getDerivedStateFromError = () => ({ failed: true })

  // After an error, the view is rendered again once the shop has changed its configuration.
  static getDerivedStateFromProps = ({ config }: BoundaryProps, state: { config?: unknown }) =>
    state.config === config ? null : { config, failed: false }

  componentDidCatch(error: Error) {
    console.error(`The view of ${this.props.name} failed:`, error.message)
  }

  render() {
    return this.state.failed ? null : this.props.children
  }
}

/** Renders the view of an element type once its chunk has loaded. */
export function ElementView({ name, ...props }: NamedView) {
  const [loadedView, setLoadedView] = useState<{ name: string; view?: ComponentType<any> }>()
  const view = readyView(name) ?? (loadedView?.name === name ? loadedView.view : undefined)

  useEffect(() => {
    // Checks `view`, not `readyView(name)`: another element may have loaded the chunk since this render.
    if (view) return
    let isActive = true
    void retryImport(() => loadView(name)).then(
      (fetched) => isActive && fetched && setLoadedView({ name, view: fetched }),
    )
    return () => {
      isActive = false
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

/** Warns developers about an element in the wrong place, which renders nothing. */
function warnMisplaced(name: string, place: Place, { inside }: ElementKind) {
  const key = `${name} ${place}`
  if (!__DEV__ || reported.has(key)) return
  reported.add(key)
  console.warn(`"${name}" can't be placed here (${place}): elementTable.ts allows [${inside.join(', ')}]`)
}

/**
 * Renders an element, or nothing if its type isn't allowed in `place`. Bundled views need no `ElementView` around them,
 * which saves a component for most elements.
 */
export function renderElement(place: Place, { name, ...props }: NamedView) {
  const kind = kinds.get(name)
  if (!kind?.inside.includes(place)) {
    if (kind) warnMisplaced(name, place, kind)
    return null
  }
  return kind.view ? createElement(kind.view, props) : <ElementView name={name} {...props} />
}
