import { timeLeft } from '@/base/timeLeft'

const pause = 1500
const lookEvery = 250
/** A picture that hangs holds nothing up for ever. */
const longestWait = 10_000

/** Files of code stand in the head only while they are on their way. */
const isLoading = () =>
  Boolean(document.head.querySelector('script') || document.querySelector('[role=progressbar]')) ||
  [...document.images].some(({ complete }) => !complete)

let stands = false

/** Does what nobody sees yet, once the first screen stands: on a mobile network all share one line. */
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
