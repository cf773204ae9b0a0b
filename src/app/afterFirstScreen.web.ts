import { timeLeft } from '@/base/timeLeft'

const pause = 1500
const lookEvery = 250
/** An image that never finishes loading must not block `work` forever. */
const longestWait = 10_000

/**
 * Whether chunks, data or images are loading. The chunk loader removes each script element from the head once it has
 * loaded.
 */
const isLoading = () =>
  Boolean(document.head.querySelector('script') || document.querySelector('[role=progressbar]')) ||
  [...document.images].some(({ complete }) => !complete)

let stands = false

/**
 * Runs `work` once the first screen has loaded, so that it doesn't compete for bandwidth. Returns a function that
 * cancels it.
 */
export function afterFirstScreen(work: () => void) {
  const from = Date.now()
  let timer: ReturnType<typeof setTimeout>
  const look = () => {
    if (!stands && (timeLeft(pause, from) || isLoading()) && timeLeft(longestWait, from))
      timer = setTimeout(look, lookEvery)
    else {
      stands = true
      work()
    }
  }
  timer = setTimeout(look, 0)
  return () => clearTimeout(timer)
}
