/** Whoever sees this has the app already. */
export const AppDownloadBar = (_: {
  androidUrl?: string
  iosUrl?: string
  showCloseButton?: boolean
  onClose?: () => void
}) => null
