/** Response of another app, such as WeChat, through which a member signs in. */
export interface AppSignInResponse {
  success?: boolean
  errorCode?: string | number
  message?: string
}

export interface AppSignIn<Response extends AppSignInResponse> {
  isInstalled: () => Promise<boolean>
  login: () => Promise<Response | undefined>
}

/** Whether an app is installed. `false` if the check fails. */
export async function installed(check: () => Promise<{ installed?: boolean }>): Promise<boolean> {
  try {
    return Boolean((await check())?.installed)
  } catch {
    return false
  }
}
