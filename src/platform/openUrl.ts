import { openExternal } from './openExternal'

/** Hands an address to the app that the phone has for it. */
export function openUrl(address: string) {
  void openExternal(address).then((opened) => {
    if (!opened) console.warn('A link was refused, or no app opens it')
  })
}
