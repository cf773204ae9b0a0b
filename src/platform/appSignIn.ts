/** What an outside app answers when a member signs in through it. */
export interface AppSignInAnswer {
  success?: boolean
  errorCode?: string | number
  message?: string
}

export interface AppSignIn<Answer extends AppSignInAnswer> {
  isInstalled: () => Promise<boolean>
  login: () => Promise<Answer | undefined>
}

/** A bridge that cannot tell counts as an app that is not there. */
export async function installed(ask: () => Promise<{ installed?: boolean }>): Promise<boolean> {
  try {
    return Boolean((await ask())?.installed)
  } catch {
    return false
  }
}
