import { firstToUpper1, readPath } from '@/base/text'

import { elementKind } from './ElementView'
import type { BindData, DesignElement } from './pageDesign'

const pathKeys = ['bindDataKey', 'bindDataShowKey', 'bindDataHideKey']

/**
 * Collects the data paths that a configuration reads. Returns `false` if it may read any data. Nested elements are
 * skipped: each checks its own configuration.
 */
function collectPaths(part: unknown, paths: Set<string>, key = ''): boolean {
  if (key === 'staticData') return true
  if (typeof part === 'string') {
    for (const [, path] of part.matchAll(/\$\{([^}]*)/g)) paths.add(path)
    // Scripts read paths such as `bindData.user.id`. A script that uses `bindData` as a whole may read anything.
    if (/\bbindData\b(?!\.\w)/.test(part)) return false
    // A script that sets one of the `pathKeys` may choose any path.
    if (key === 'filterScript' && pathKeys.some((name) => part.includes(name))) return false
    const scripted = [...part.matchAll(/\bbindData\.([\w$.]+)/g)]
    for (const [, path] of scripted) paths.add(path)
    if (pathKeys.includes(key) && !scripted.length) paths.add(part)
    return true
  }
  if (typeof part !== 'object' || part === null) return true
  if ('config' in part) return true
  return Object.entries(part).every(([name, value]) => collectPaths(value, paths, name))
}

const pathsByElement = new WeakMap<DesignElement, string[] | 'anything'>()

function pathsReadBy(element: DesignElement) {
  const before = pathsByElement.get(element)
  if (before) return before
  const paths = new Set<string>()
  const { readsByConfig } = elementKind(firstToUpper1(element.type ?? '')) ?? {}
  const reads = readsByConfig && collectPaths(element.config, paths) ? [...paths] : 'anything'
  pathsByElement.set(element, reads)
  return reads
}

/**
 * Returns whether the data that an element reads is unchanged. Compares by identity, which unchanged parts of the data
 * keep.
 */
export function readsEqualData(element: DesignElement, before: BindData, after: BindData): boolean {
  if (before === after) return true
  const paths = pathsReadBy(element)
  return paths !== 'anything' && paths.every((path) => readPath(before, path) === readPath(after, path))
}
