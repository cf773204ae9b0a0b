/*
 * Shows the binding state of the Taobao account, and checks it again when the member presses the
 * row. The state is derived from the user in the store by `taobaoBinding`. A check refreshes that
 * user, then compares the state before and after to choose a message.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { getStore } from '@/store/store'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { getInfoToMallUserInfo } from '@/store/user'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import { taobaoBinding } from './taobaoBinding'

/** Shows whether the member's Taobao account is bound. Purchases only earn commission with a bound account. */
export default function TaobaoAuth() {
  // `check` keeps the `isBound` of the render in which it was pressed, which serves as the state
  // before the check.
  const { isBound, needsRenewal } = taobaoBinding(useAppSelector((state) => state.user))
  const dispatch = useAppDispatch()
  const [, run] = useBusy()

  /** Checks whether the Taobao account is bound now. Members bind and unbind it outside of the app. */
  async function check() {
    showPageLoading()
    try {
      // `unwrap` throws if the thunk was rejected. Without it, a failed request would go on to the
      // comparison below and be reported as a binding result.
      await dispatch(getInfoToMallUserInfo()).unwrap()
    } catch (error) {
      // Returning here skips the toasts about the binding, and `finally` still hides the loading
      // indicator.
      return showError(error)
    } finally {
      hidePageLoading()
    }
    // Reads the store directly, because the value from the hook doesn't change within this call.
    const isBoundNow = taobaoBinding(getStore().user).isBound
    // The member's intention follows from the old state. If the account was bound, they wanted to
    // unbind it, so bound before and bound now gives `unbindFailed`, while unbound before and
    // bound now gives `bindSuccess`.
    if (isBound) showToast($t(isBoundNow ? 'messages.unbindFailed' : 'messages.unbindSuccess'))
    else showToast($t(isBoundNow ? 'messages.bindSuccess' : 'messages.bindFailed'))
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('goods.taobaoAuth')} />
      <Press onPress={() => void run(check)} style={styles.row}>
        <View style={styles.badge}>
          <Txt numberOfLines={1} style={styles.badgeText}>
            {$t('common.taobao')}
          </Txt>
        </View>
        <View style={styles.text}>
          <Txt style={type.strong}>{$t('common.taobao')}</Txt>
          {needsRenewal ? <Txt style={styles.tip}>{$t('goods.taobaoUnTopAuthTip')}</Txt> : null}
        </View>
        <Txt style={styles.action}>{`${$t(isBound ? 'actions.unbinding' : 'actions.binding')} ›`}</Txt>
      </Press>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    margin: space.m,
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  badge: {
    width: tpx(44),
    height: tpx(44),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: '#ff5000',
  },
  badgeText: { fontSize: tpx(11), color: '#fff' },
  text: { flex: 1, gap: tpx(2) },
  tip: { ...type.caption, color: colors.textFaint },
  action: { ...type.body, color: colors.textSoft },
})
