import { openExternal } from './openExternal'

/** Opens a URL in the browser or another app. */
export function openUrl(url: string) {
  void openExternal(url).then((opened) => {
    if (!opened) console.warn('A URL was not opened: it is unsafe, or no app supports it')
  })
}
