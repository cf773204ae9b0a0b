/**
 * Downloads a PDF, since browsers block a new tab that opens long after the tap. Returns `false` if the file is
 * corrupt.
 */
export async function openDocument(base64: string, name: string): Promise<boolean> {
  let bytes: Uint8Array<ArrayBuffer>
  try {
    bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0))
  } catch (error) {
    console.warn('A document could not be read:', String(error))
    return false
  }
  const url = URL.createObjectURL(new Blob([bytes], { type: 'application/pdf' }))
  const link = document.createElement('a')
  link.href = url
  link.download = name
  document.body.append(link)
  link.click()
  link.remove()
  // The URL must stay valid for a while, since the browser reads the file after the click.
  setTimeout(() => URL.revokeObjectURL(url), 60_000)
  return true
}
