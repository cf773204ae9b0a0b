/*
 * Shows a strip while the store marks the member's record as missing, and loads the record again
 * on a press or when the screen regains focus. The banner never hides itself: it disappears once
 * `isRecordMissing` is reset in the store.
 */
import { StyleSheet, View } from 'react-native'

import { $t } from '@/i18n/language'
import { getInfo } from '@/store/user'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { showError } from '@/utils/errors'

import { BottomInset } from './BottomInset'
import { LoadStatus } from './LoadStatus'
import { colors } from './style'
import { useBusy } from './useBusy'
import { useOnRefocus } from './useOnRefocus'

/**
 * Shown if the member's record failed to load when the app started. Offers a retry. `isLowest` leaves space for the
 * bottom safe area.
 */
export function MemberRetryBanner({ isLowest = false }: { isLowest?: boolean }) {
  const isRecordMissing = useAppSelector((state) => state.user.isRecordMissing)
  const dispatch = useAppDispatch()
  const [busy, run] = useBusy()
  // Without `unwrap`, a failed thunk would still resolve, and `catch` would never reach
  // `showError`.
  const reload = () => run(() => dispatch(getInfo()).unwrap().catch(showError))
  // Has to stay above the early return, since React needs the same hooks in each render.
  useOnRefocus(() => {
    if (isRecordMissing) void reload()
  })

  if (!isRecordMissing) return null
  return (
    <View style={styles.banner}>
      <LoadStatus strip loading={busy} text={$t('messages.accountNotLoaded')} onRetry={reload} />
      {isLowest ? <BottomInset /> : null}
    </View>
  )
}

const styles = StyleSheet.create({ banner: { backgroundColor: colors.warningSoft } })
