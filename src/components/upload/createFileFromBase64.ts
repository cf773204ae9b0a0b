/** A file of the page from a data address. */
export function createFileFromBase64(address: string, name: string): File {
  const text = atob(address.slice(address.indexOf(',') + 1))
  const bytes = Uint8Array.from(text, (character) => character.charCodeAt(0))
  return new File([bytes], name, { type: 'image/jpeg' })
}
