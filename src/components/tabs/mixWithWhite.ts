const channels = (hex: string) => {
  const digits = hex.length === 4 ? hex.slice(1).replace(/./g, '$&$&') : hex.slice(1, 7)
  return [0, 2, 4].map((start) => parseInt(digits.slice(start, start + 2), 16))
}

/** Mixes an opaque colour with white; `white` is its share, from 0 to 1. */
export function mixWithWhite(color: string, white: number): string {
  if (!/^#([\da-f]{3}|[\da-f]{6})$/i.test(color)) return color
  const mixed = channels(color).map((channel) => Math.round(white * 255 + (1 - white) * channel))
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`
}
