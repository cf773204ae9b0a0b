import { AppState } from 'react-native'

import { createSignInCheck } from '@/base/session'

/** Time in ms that a native bridge has to respond once the app is in the foreground again. */
const patience = 2000

/** Resolves to `false` if the member returns from another app without a response, for example by the app switcher. */
export function hasAnswered(answer: Promise<unknown>): Promise<boolean> {
  return new Promise((resolve) => {
    let hasLeft = false
    let timer: ReturnType<typeof setTimeout> | undefined
    const listener = AppState.addEventListener('change', (state) => {
      clearTimeout(timer)
      if (state === 'background') hasLeft = true
      else if (state === 'active' && hasLeft) timer = setTimeout(() => end(false), patience)
    })
    const end = (isAnswered: boolean) => {
      clearTimeout(timer)
      listener.remove()
      resolve(isAnswered)
    }
    const answered = () => end(true)
    answer.then(answered, answered)
  })
}

let tries = 0

/**
 * Signs in through another app and passes its response to `goOn`. Resolves to `undefined` if the member returns without
 * a response, so that they can retry; a late response still counts unless they have retried, signed in otherwise or
 * left the screen.
 */
export async function signInThroughApp<Answer, Result>(
  ask: () => Promise<Answer>,
  goOn: (answer: Promise<Answer>) => Promise<Result>,
  isScreenActive: () => boolean,
): Promise<Result | undefined> {
  const own = ++tries
  const isSameSignIn = createSignInCheck()
  const answer = Promise.resolve().then(ask)
  if (await hasAnswered(answer)) return goOn(answer)
  const hasWaited = () => own === tries && isSameSignIn() && isScreenActive()
  const goOnLate = () => (hasWaited() ? goOn(answer) : undefined)
  void answer.then(goOnLate, goOnLate)
}
