/** Browsers free this memory themselves. */
export const clearImageMemory = () => {}

/**
 * Prefetches an image that is about to be shown. The settings must match those of `Picture`, which then finds it in the
 * cache.
 */
export function fetchPicture(url: string) {
  const picture = new Image()
  picture.referrerPolicy = 'no-referrer'
  picture.fetchPriority = 'high'
  picture.src = url
  // Decoded in advance, so that the image is visible in the first frame. `Picture` handles errors.
  picture.decode().catch(() => {})
}
