// Who is signed in changes at a sign-in, at a sign-out and when a session ends. What was asked before that belongs
// to nobody any more.

let current = 0

export const startNewSession = () => void current++

/** `const isSameSession = keepSession()` before a wait: what came after it counts only if that still holds. */
export function keepSession(): () => boolean {
  const own = current
  return () => own === current
}
