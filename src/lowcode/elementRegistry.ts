import type { ComponentType } from 'react'

import { firstToUpper1 } from '@/base/text'

type Place = 'page' | 'layout'

export interface ElementKind {
  view?: ComponentType<any>
  /** Fetches the view: `() => import('./elements/Name').then((file) => file.Name)`. */
  load?: () => Promise<ComponentType<any>>
  /** Where the type may stand: on pages, in custom layouts. */
  inside: Place[]
  /** Reads no page data but what its configuration names, so that other changes need not draw it anew. */
  readsByConfig?: boolean
}

export type ElementTable = Record<string, ElementKind>

// Elements hold layouts that hold elements: the frames look the views up here instead of importing them.
let table: ElementTable = {}

export const setElementTable = (given: ElementTable) => void (table = given)

export const elementKind = (name: string): ElementKind | undefined =>
  Object.hasOwn(table, name) ? table[name] : undefined

const loaded = new Map<string, ComponentType<any>>()

export const readyView = (name: string) => elementKind(name)?.view ?? loaded.get(name)

export async function loadView(name: string) {
  const view = readyView(name) ?? (await elementKind(name)?.load?.())
  if (view) loaded.set(name, view)
  return view
}

/** Fetches the views of several elements; what fails is tried again when it is drawn. */
export const loadViewsOf = (elements: { type?: string }[]) =>
  Promise.allSettled(elements.map(({ type = '' }) => loadView(firstToUpper1(type))))
