import { StyleSheet } from 'react-native'

import { $t } from '@/i18n/language'
import { getInfo } from '@/store/user'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { showError } from '@/utils/errors'

import { LiveRegion } from './LiveRegion'
import { Press } from './Press'
import { colors, space, type } from './style'
import { Txt } from './Txt'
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
  return (
    <LiveRegion style={styles.strip}>
      <Txt style={styles.text}>{$t(busy ? 'messages.loading' : 'messages.accountNotLoaded')}</Txt>
      <Press small disabled={busy} onPress={reload}>
        <Txt style={styles.retry}>{$t('actions.retry')}</Txt>
      </Press>
    </LiveRegion>
  )
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.warningSoft,
  },
  text: { ...type.body, flex: 1, color: colors.textSoft },
  retry: { ...type.strong, color: colors.accent },
})
