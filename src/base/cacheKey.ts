/**
 * Returns a short hash of a request body, the key under which CDNs cache the response. The back end expects
 * exactly these keys: don't limit the hashes to 32 bits.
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
