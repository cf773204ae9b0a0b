import { timeLeft } from '@/base/timeLeft'

const minDelayMs = 1500
const pollIntervalMs = 250
/** Limit in ms, because an image that never finishes loading must not block `work` forever. */
const maxDelayMs = 10_000

/** Whether chunks, data or images are loading. The chunk loader removes the script element of each loaded chunk. */
const isLoading = () =>
  Boolean(document.head.querySelector('script') || document.querySelector('[role=progressbar]')) ||
  [...document.images].some(({ complete }) => !complete)

let isFirstScreenLoaded = false

/**
 * Delays `work` until the first screen has loaded, which needs all of the bandwidth. Returns a function that cancels
 * `work`.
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
