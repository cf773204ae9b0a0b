/** Web: creates a file from a data URL. */
export function createFileFromBase64(address: string, name: string): File {
  const text = atob(address.slice(address.indexOf(',') + 1))
  const bytes = Uint8Array.from(text, (character) => character.charCodeAt(0))
  return new File([bytes], name, { type: 'image/jpeg' })
}
