/** Goes back in the browser and tells whether there was a page to go back to. */
export function browserBack(): boolean {
  const { navigation, history } = window as typeof window & { navigation?: { canGoBack: boolean } }
  if (!(navigation?.canGoBack ?? history.length > 1)) return false
  history.back()
  return true
}
