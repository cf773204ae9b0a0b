/** The form that posts a payment to ECPay, as the hosted page takes it. */
export interface FetchConfig {
  url: string
  method: string
  data: Record<string, string>
}

const quoted = `["']([^"']+)["']`

/**
 * Reads the form out of the HTML of a pay answer. Values stay as they stand, and inputs without a value or with
 * their value before their name are left out: the hosted page counts on it.
 */
export function getFetchConfigFromHtml(html: string): FetchConfig | undefined {
  const ofForm = (attribute: string) =>
    new RegExp(`<form\\b[^>]*\\b${attribute}=${quoted}`, 'i').exec(html)?.[1]
  const [url, method] = [ofForm('action'), ofForm('method')]
  if (!url || !method) return undefined
  const inputs = html.matchAll(new RegExp(`<input\\b[^>]*?\\bname=${quoted}[^>]*?\\bvalue=${quoted}`, 'gi'))
  return { url, method, data: Object.fromEntries([...inputs].map(([, name, value]) => [name, value])) }
}
