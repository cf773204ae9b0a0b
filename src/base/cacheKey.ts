/**
 * A short text that is the same for the same request body, so that caches between client and back end can tell
 * requests apart. The back end knows these keys: both hashes go beyond 32 bits on purpose.
 */
export function makeBase64CacheKey(body: unknown): string {
  const text = JSON.stringify(body)
  let first = 2166136261
  let second = 5381
  let sum = 0
  for (let index = 0; index < text.length; index++) {
    const unit = text.charCodeAt(index)
    const mixed = first ^ unit
    first = mixed + (mixed << 1) + (mixed << 4) + (mixed << 7) + (mixed << 8) + (mixed << 24)
    second = (second << 5) + second + unit
    sum += unit
  }
  const total = Math.abs(first) + Math.abs(second) + text.length * 31 + sum
  return [Math.abs(first), Math.abs(second), total].map((part) => part.toString(36)).join('-')
}
