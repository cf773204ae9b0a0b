/** Decodes a route parameter, since deep links contain it URL-encoded. */
export function routeText(value: unknown): string {
  const text = String(value ?? '')
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
