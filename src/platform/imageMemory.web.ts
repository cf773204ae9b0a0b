/** The browser sees to that by itself. */
export const clearImageMemory = () => {}

/** Fetches a picture that is about to show, the way `Picture` will ask for it. */
export function fetchPicture(address: string) {
  const picture = new Image()
  picture.referrerPolicy = 'no-referrer'
  picture.fetchPriority = 'high'
  picture.src = address
  // Unpacked as well, so that it stands in the first frame. The view that shows it tells of a failure.
  picture.decode().catch(() => {})
}
