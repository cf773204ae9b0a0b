import { useNavigation } from '@react-navigation/native'

import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { saveGetback } from '@/utils/navigation'

const slide = 1000

/**
 * Leaves a form whose work is done: `await finish()` at the end of a `useBusy` run. It ends once the screen has
 * slid away, so that its buttons take no further tap meanwhile.
 */
export function useLeaveForm() {
  const navigation = useNavigation()
  const isScreenActive = useScreenActiveCheck()
  return async (leave = () => saveGetback(navigation)) => {
    if (!isScreenActive()) return
    leave()
    await new Promise((resolve) => setTimeout(resolve, slide))
  }
}
