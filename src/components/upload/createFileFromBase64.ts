/** Web: creates a file from a data URL. */
export function createFileFromBase64(dataUrl: string, name: string): File {
  const text = atob(dataUrl.slice(dataUrl.indexOf(',') + 1))
  const bytes = Uint8Array.from(text, (character) => character.charCodeAt(0))
  return new File([bytes], name, { type: 'image/jpeg' })
}
