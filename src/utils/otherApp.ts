import { AppState } from 'react-native'

import { createRaceGuard } from '@/base/raceGuard'
import { createSignInCheck } from '@/base/session'

/** Time in ms that a native bridge has to respond once the app is in the foreground again. */
const responseTimeoutMs = 2000

/**
 * Whether another app has responded. Resolves to `false` if the member returns without a response, for example by the
 * app switcher.
 */
export function hasResponded(response: Promise<unknown>): Promise<boolean> {
  return new Promise((resolve) => {
    let wasInBackground = false
    let timer: ReturnType<typeof setTimeout> | undefined
    const listener = AppState.addEventListener('change', (state) => {
      clearTimeout(timer)
      if (state === 'background') wasInBackground = true
      else if (state === 'active' && wasInBackground)
        timer = setTimeout(() => finish(false), responseTimeoutMs)
    })
    const finish = (hasResponse: boolean) => {
      clearTimeout(timer)
      listener.remove()
      resolve(hasResponse)
    }
    const finishWithResponse = () => finish(true)
    response.then(finishWithResponse, finishWithResponse)
  })
}

const startAttempt = createRaceGuard()

/**
 * Signs in through another app and passes its response to `handleResponse`. Resolves to `undefined` if the member
 * returns without a response. A late response still counts, unless the member has retried, signed in by another method
 * or left the screen.
 */
export async function signInThroughApp<Response, Result>(
  signIn: () => Promise<Response>,
  handleResponse: (response: Promise<Response>) => Promise<Result>,
  isScreenActive: () => boolean,
): Promise<Result | undefined> {
  const isLatest = startAttempt()
  const isSameSignIn = createSignInCheck()
  const response = Promise.resolve().then(signIn)
  if (await hasResponded(response)) return handleResponse(response)
  const isCurrentAttempt = () => isLatest() && isSameSignIn() && isScreenActive()
  const handleLateResponse = () => (isCurrentAttempt() ? handleResponse(response) : undefined)
  void response.then(handleLateResponse, handleLateResponse)
}
