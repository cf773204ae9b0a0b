/*
 * Shows the member's fans as a paged list under a header with their total, the new fans of three
 * periods and tabs that filter the list. Counts, member levels and the list are loaded separately,
 * so one can fail or arrive late while the others are shown. Choosing a tab reloads just the list.
 * The levels supply the badge icons of the cards, and pulling to refresh also reloads the counts.
 */
import dayjs from 'dayjs'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { StickyFooter } from '@/components/StickyFooter'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { InvitedFan } from '@/services/mallApi/types'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { unknownText } from '../income/figures'
import { FanCard } from './FanCard'
import { lastMonth, loadFansPage, newFans } from './fans'

/**
 * Marks the tab without a filter. `choose` turns it into an empty query, so this value isn't sent
 * as `fansQueryType`.
 */
const all = '3'
const tabs = [
  { key: 'invite.myFans', value: all },
  { key: 'invite.directInvitation', value: '1' },
  { key: 'invite.shareFans', value: '2' },
]

/** Lists the member's fans: members whom they, or their fans, have invited. */
export default function FansIndex() {
  const [tab, setTab] = useState(all)
  // These figures don't depend on the tab: they cover all fans even while the list is filtered.
  const counts = useLoad(() => mallApi.getFansCount(lastMonth()))
  const levels = useLoad(() => mallApi.queryMemberLevel({}))
  const list = useList<InvitedFan>({ fetchData: loadFansPage, pageSize: 10 })
  // Maps each level to its icon. Object keys are strings, so a level 2 is found by both 2 and "2".
  // Until the levels arrive, or if they fail to load, the map is empty and the cards have no
  // badge.
  const badges = Object.fromEntries((levels.data ?? []).map(({ level, iconUrl }) => [level, iconUrl]))

  const choose = (value: string) => {
    setTab(value)
    // The query is built from `value`, as `tab` still holds the previous choice during this call.
    // Choosing direct invitations sends `{ fansQueryType: '1' }`.
    list.getList(value === all ? {} : { fansQueryType: value }, true)
  }
  // Explains the total as a sum: my fans = direct invitations + fans invited by others.
  const showExplanation = () =>
    showAlert('', `${$t('invite.myFans')}=${$t('invite.directInvitation')}+${$t('invite.shareFans')}`)

  // Stays undefined until the counts have arrived, which lets the header tell unknown figures from
  // zero.
  const newCounts = counts.data && newFans(counts.data)
  // The first element serves as both translation key and React key, so it must be unique. An
  // undefined number is shown as `unknownText`, while a real 0 stays 0 because the header uses
  // `??`.
  const figures: [string, number | undefined][] = [
    ['invite.todayAddInviteUser', newCounts?.today],
    ['invite.7DaysAddInviteUser', newCounts?.week],
    ['invite.30DaysAddInviteUser', newCounts?.month],
  ]
  // The total is `unknownText` without a reply, but 0 if a reply lacks `totalCount`. The error of
  // the counts appears only if there are no earlier counts to show and the list itself hasn't
  // failed, so that a general failure isn't reported here as well.
  const header = (
    <View style={styles.header}>
      <View style={styles.band}>
        <Txt style={styles.total}>{counts.data ? counts.data.totalCount || 0 : unknownText}</Txt>
        <Press small onPress={showExplanation} style={styles.explain}>
          <Picture source={loadImage('info')} fit="contain" tint={colors.onAccent} style={styles.info} />
          <Txt style={styles.onAccent}>{$t('invite.myFans')}</Txt>
        </Press>
        <View style={styles.figures}>
          {figures.map(([key, value]) => (
            <View key={key} style={styles.figure}>
              <Txt style={styles.value}>{value ?? unknownText}</Txt>
              <Txt style={styles.onAccent}>{$t(key)}</Txt>
            </View>
          ))}
        </View>
        <Txt style={styles.updated}>
          {$t('invite.updateTotalOn')}
          {dayjs().format('YYYY-MM-DD 00:00:00')}
        </Txt>
      </View>
      {counts.failed && !counts.data && !list.failed ? (
        <LoadStatus error={counts.error} onRetry={counts.reload} />
      ) : null}
      <BarTab
        type="line"
        scrollable={false}
        options={tabs.map(({ key, value }) => ({ label: $t(key), value }))}
        current={tab}
        onCurrentChange={choose}
        activeColor={colors.accent}
        defaultColor={colors.textSoft}
        wrapperStyle={styles.tabs}
      />
    </View>
  )

  // The rows depend on the levels in addition to their fan, so `levels.data` is passed as
  // `extraData`: badges can then appear on rows rendered before the levels arrived. `onRefresh`
  // reloads the counts because they aren't part of the list's own data.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('order.filter.fans')} />
      <PagedList
        list={list}
        header={header}
        extraData={levels.data}
        renderRow={(fan) => (
          <FanCard
            item={fan}
            placeholder={loadImage('imgPlaceholder')}
            badge={badges[fan.userLevel ?? '']}
            onDetail={() => navigationService.navigate('ProxyInvite')}
          />
        )}
        empty={<Empty tipText={$t('text.noData')} iconType="fans" />}
        onRefresh={() => void counts.reload()}
      />
      <StickyFooter>
        <PrimaryButton
          text={$t('invite.邀请好友')}
          onPress={() => navigationService.navigate('TbDistributionInviteShare')}
          style={styles.invite}
        />
      </StickyFooter>
    </View>
  )
}

/**
 * `band` centres its children, which would shrink `figures` to its content. `alignSelf: 'stretch'`
 * gives it the full width, which the three `figure` columns then share equally.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  header: { backgroundColor: colors.surface },
  band: { alignItems: 'center', gap: space.s, padding: space.l, backgroundColor: colors.accent },
  total: { ...type.figure, fontSize: tpx(36), lineHeight: tpx(44), color: colors.onAccent },
  explain: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  info: { width: tpx(14), height: tpx(14) },
  onAccent: { ...type.caption, color: colors.onAccent },
  figures: { alignSelf: 'stretch', flexDirection: 'row', marginTop: space.s },
  figure: { flex: 1, alignItems: 'center' },
  value: { ...type.title, color: colors.onAccent },
  updated: { ...type.caption, alignSelf: 'flex-end', color: colors.onAccent },
  tabs: { justifyContent: 'space-around', paddingVertical: space.xs },
  invite: { flex: 1 },
})
