import { $t } from '@/i18n/language'
import { getInfo } from '@/store/user'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { showError } from '@/utils/errors'

import { LoadStatus } from './LoadStatus'
import { useBusy } from './useBusy'
import { useOnRefocus } from './useOnRefocus'

/** Shown if the member's record failed to load when the app started. Offers a retry. */
export function MemberRetryBanner() {
  const isRecordMissing = useAppSelector((state) => state.user.isRecordMissing)
  const dispatch = useAppDispatch()
  const [busy, run] = useBusy()
  const reload = () => run(() => dispatch(getInfo()).unwrap().catch(showError))
  useOnRefocus(() => {
    if (isRecordMissing) void reload()
  })

  if (!isRecordMissing) return null
  return <LoadStatus strip loading={busy} text={$t('messages.accountNotLoaded')} onRetry={reload} />
}
