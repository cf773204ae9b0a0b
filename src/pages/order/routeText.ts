/** A value of the route as text. Links hand it over encoded, as it stands in them. */
export function routeText(value: unknown): string {
  const text = String(value ?? '')
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
