/** The form that posts a payment to ECPay, in the format of the hosted page. */
export interface FetchConfig {
  url: string
  method: string
  data: Record<string, string>
}

const quoted = `["']([^"']+)["']`

/**
 * Extracts the form from the HTML of a payment response, for the hosted page that posts it. HTML entities stay encoded.
 * Inputs are left out if `value` is empty or precedes `name`.
 */
export function getFetchConfigFromHtml(html: string): FetchConfig | undefined {
  const ofForm = (attribute: string) =>
    new RegExp(`<form\\b[^>]*\\b${attribute}=${quoted}`, 'i').exec(html)?.[1]
  const [url, method] = [ofForm('action'), ofForm('method')]
  if (!url || !method) return undefined
  const inputs = html.matchAll(new RegExp(`<input\\b[^>]*?\\bname=${quoted}[^>]*?\\bvalue=${quoted}`, 'gi'))
  return { url, method, data: Object.fromEntries([...inputs].map(([, name, value]) => [name, value])) }
}
