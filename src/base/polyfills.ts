// Polyfills for browsers before Chromium 97 and Safari 15.4. Import this file before anything else.

type Predicate = (value: unknown, index: number, list: unknown[]) => unknown

const hasOwn = (owner: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, key)

function at(this: ArrayLike<unknown>, index: number) {
  const position = Math.trunc(index) || 0
  return this[position < 0 ? this.length + position : position]
}

function findLastIndex(this: unknown[], predicate: Predicate, thisArg?: unknown) {
  let index = this.length
  while (index--) if (predicate.call(thisArg, this[index], index, this)) break
  return index
}

function findLast(this: unknown[], predicate: Predicate, thisArg?: unknown) {
  return this[findLastIndex.call(this, predicate, thisArg)]
}

function add(owner: object, methods: object) {
  for (const [name, value] of Object.entries(methods))
    if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
}
add(Object, { hasOwn })
add(Array.prototype, { at, findLast, findLastIndex })
add(String.prototype, { at })

export {}
