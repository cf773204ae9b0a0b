import { useNavigation } from '@react-navigation/native'

import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { saveGetback } from '@/utils/navigation'

const transitionMs = 1000

/**
 * Returns a function that closes a submitted form: `await finish()` at the end of a `useBusy` run. The function
 * resolves after the screen transition, so that the buttons stay disabled until then.
 */
export function useLeaveForm() {
  const navigation = useNavigation()
  const isScreenActive = useScreenActiveCheck()
  return async (leave = () => saveGetback(navigation)) => {
    if (!isScreenActive()) return
    leave()
    await new Promise((resolve) => setTimeout(resolve, transitionMs))
  }
}
