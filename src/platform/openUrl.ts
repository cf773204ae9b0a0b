import { openExternal } from './openExternal'

/** Opens a URL in the browser or another app. */
export function openUrl(address: string) {
  void openExternal(address).then((opened) => {
    if (!opened) console.warn('A link was refused, or no app opens it')
  })
}
