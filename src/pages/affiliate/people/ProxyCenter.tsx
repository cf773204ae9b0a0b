/*
 * Shows an agent's commission and member count above a paged list of the invited members. The two
 * figures and the list load independently, so a failure of one leaves the others usable. Returning
 * to the screen reloads the commission, while pulling the list down reloads both figures. From
 * here the agent goes on to the withdrawal screen.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { LoadStatus } from '@/components/LoadStatus'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { useOnRefocus } from '@/components/useOnRefocus'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { mallApi } from '@/services/mallApi'
import type { InvitedFan } from '@/services/mallApi/types'
import { navigationService } from '@/utils/navigationService'

import { unknownText } from '../income/figures'
import { FanCard } from './FanCard'
import { lastMonth, loadFansPage } from './fans'

/** An agent's commission, and the members whom they have invited. */
export default function ProxyCenter() {
  // Added to the list's bottom padding, so that the last card can be scrolled clear of the
  // system's bar.
  const { bottom } = useSafeAreaInsets()
  // A record without a commission shows 0, while a missing record shows `unknownText`, so a failed
  // load isn't mistaken for an empty balance.
  const fund = useLoad(() => mainApi.queryByCollectionUserId({ param: {} }))
  // `lastMonth()` is called inside the loader, so every reload computes the period anew.
  const counts = useLoad(() => mallApi.getFansCount(lastMonth()))
  const list = useList<InvitedFan>({
    fetchData: loadFansPage,
    pageSize: 10,
    initialParams: { fansQueryType: '3' },
  })
  // The member may have withdrawn commission on another screen.
  useOnRefocus(() => void fund.reload())

  // Show only one error: if the list failed to load, it shows its own.
  const failedLoad = list.failed ? undefined : [fund, counts].find(({ failed, data }) => failed && !data)

  // The figures and their error stay above the list and don't scroll with it. That error needs a
  // failed load without data: after a failed reload, the earlier figure stays without a message.
  // If both figures failed, the commission's error comes first, and its retry reloads only the
  // commission.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('proxy.proxyCenter')} color={colors.onAccent} backgroundColor={colors.accent} />
      <View style={styles.panel}>
        <View style={styles.column}>
          <Txt style={styles.amount}>{fund.data ? fund.data.commission || 0 : unknownText}</Txt>
          <Txt style={styles.label}>{$t('proxy.proxyBalance')}</Txt>
          <Press onPress={() => navigationService.navigate('ProxyWithdrawal')} style={styles.withdraw}>
            <Txt style={styles.withdrawText}>{$t('proxy.proxyWithdrawal')}</Txt>
          </Press>
        </View>
        <View style={styles.column}>
          <Txt style={styles.amount}>{counts.data ? counts.data.totalCount || 0 : unknownText}</Txt>
          <Txt style={styles.label}>{$t('proxy.totalMembers')}</Txt>
        </View>
      </View>
      {failedLoad ? <LoadStatus error={failedLoad.error} onRetry={failedLoad.reload} /> : null}
      <PagedList
        list={list}
        renderRow={(fan) => <FanCard item={fan} />}
        empty={<Empty tipText={$t('text.noData')} iconType="fans" />}
        onRefresh={() => {
          // The figures aren't part of `list`, so a refresh has to reload them separately.
          void fund.reload()
          void counts.reload()
        }}
        contentContainerStyle={{ paddingBottom: bottom + space.xl }}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  panel: { flexDirection: 'row', paddingVertical: space.l, backgroundColor: colors.accent },
  column: { flex: 1, alignItems: 'center', gap: space.xs, paddingHorizontal: space.s },
  amount: { ...type.figure, fontSize: tpx(30), lineHeight: tpx(38), color: colors.onAccent },
  label: { ...type.caption, color: colors.onAccent, textAlign: 'center' },
  withdraw: {
    minHeight: touchTarget,
    marginTop: space.s,
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderWidth: 1,
    borderColor: colors.onAccent,
    borderRadius: radius.pill,
  },
  withdrawText: { ...type.strong, color: colors.onAccent },
})
