/** Web only: on native the app is installed already. */
export const AppDownloadBar = (_: {
  androidUrl?: string
  iosUrl?: string
  showCloseButton?: boolean
  onClose?: () => void
}) => null
