/** Response of another app through which a member signs in. */
export interface AppSignInAnswer {
  success?: boolean
  errorCode?: string | number
  message?: string
}

export interface AppSignIn<Answer extends AppSignInAnswer> {
  isInstalled: () => Promise<boolean>
  login: () => Promise<Answer | undefined>
}

/** Whether an app is installed; `false` if its bridge can't tell. */
export async function installed(ask: () => Promise<{ installed?: boolean }>): Promise<boolean> {
  try {
    return Boolean((await ask())?.installed)
  } catch {
    return false
  }
}
