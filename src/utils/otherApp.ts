import { AppState } from 'react-native'

import { createSignInCheck } from '@/base/session'

/** Bridges answer as the member comes back; some moments later they will hardly do so any more. */
const patience = 2000

/** Whether an app to which the member was sent has answered. Who comes back by the phone's own means leaves it without. */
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
 * Asks another app who the member is, and goes on with its answer. Who is back without one gets nothing, and can try again.
 * It may still come, and counts for who has waited: on the same screen, without another try or sign-in.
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
