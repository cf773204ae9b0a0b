// Polyfills for browsers before Chromium 97 and Safari 15.4. Import this file before anything else.

type Test = (value: unknown, index: number, list: unknown[]) => unknown

const hasOwn = (owner: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, key)

function at(this: ArrayLike<unknown>, index: number) {
  const place = Math.trunc(index) || 0
  return this[place < 0 ? this.length + place : place]
}

function findLastIndex(this: unknown[], isWanted: Test, self?: unknown) {
  let index = this.length
  while (index--) if (isWanted.call(self, this[index], index, this)) break
  return index
}

function findLast(this: unknown[], isWanted: Test, self?: unknown) {
  return this[findLastIndex.call(this, isWanted, self)]
}

function add(owner: object, methods: object) {
  for (const [name, value] of Object.entries(methods))
    if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true })
}
add(Object, { hasOwn })
add(Array.prototype, { at, findLast, findLastIndex })
add(String.prototype, { at })

export {}
