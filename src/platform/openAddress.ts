import { openOutside } from './outsidePage'

/** Hands an address to the app that the phone has for it. */
export function openAddress(address: string) {
  void openOutside(address).then((opened) => {
    if (!opened) console.warn('A link was refused, or no app opens it')
  })
}
