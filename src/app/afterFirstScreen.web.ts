import { timeLeft } from '@/base/timeLeft'

const minDelayMs = 1500
const pollIntervalMs = 250
/** An image that never finishes loading must not block `work` forever. */
const maxDelayMs = 10_000

/**
 * Whether chunks, data or images are loading. The chunk loader removes each script element from the head once it has
 * loaded.
 */
const isLoading = () =>
  Boolean(document.head.querySelector('script') || document.querySelector('[role=progressbar]')) ||
  [...document.images].some(({ complete }) => !complete)

let isFirstScreenLoaded = false

/**
 * Runs `work` once the first screen has loaded, so that it doesn't compete for bandwidth. Returns a function that
 * cancels it.
 */
export function afterFirstScreen(work: () => void) {
  const startedAt = Date.now()
  let timer: ReturnType<typeof setTimeout>
  const check = () => {
    if (
      !isFirstScreenLoaded &&
      (timeLeft(minDelayMs, startedAt) || isLoading()) &&
      timeLeft(maxDelayMs, startedAt)
    )
      timer = setTimeout(check, pollIntervalMs)
    else {
      isFirstScreenLoaded = true
      work()
    }
  }
  timer = setTimeout(check, 0)
  return () => clearTimeout(timer)
}
