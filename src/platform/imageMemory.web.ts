/** Does nothing on the web: browsers free the memory of images themselves. */
export const clearImageMemory = () => {}

/**
 * Prefetches an image that is about to be shown. The settings must match those of `Picture`, which then finds the image
 * in the cache.
 */
export function fetchPicture(url: string) {
  const picture = new Image()
  picture.referrerPolicy = 'no-referrer'
  picture.fetchPriority = 'high'
  picture.src = url
  // The image is decoded in advance, so that it is visible in the first frame. `Picture` handles errors.
  picture.decode().catch(() => {})
}
