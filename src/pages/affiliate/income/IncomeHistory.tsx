/*
 * Lists the member's affiliate income as one card per entry, for a period type and a date that are
 * both kept here. These two and the member's id form the query, and a changed query loads the list
 * again. The tabs change the period type, and the date comes from a picker in a sheet. Choosing
 * the current tab or date again reloads the list instead, as the query would stay the same.
 */
import dayjs from 'dayjs'
import { useRef, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { PullRefresh } from '@/components/lists/PullRefresh'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'

import { DatePickerPopup } from './DatePickerPopup'
import { historyEntries, historyQuery, sumsOf, type Period, type ProfitEntry } from './profitHistory'
import { useMallUser } from './useMallUser'

/** Width of the header's sides, which leaves enough space for the tabs. */
const sideWidth = tpx(44)

/** Affiliate income per day of a month, or per month of a year. */
export default function IncomeHistory() {
  const sheet = useRef<PopupHandle>(null)
  const { bottom } = useSafeAreaInsets()
  const member = useMallUser()
  // '0' lists the days of a month and '1' the months of a year. The values go into the query as
  // they are.
  const [period, setPeriod] = useState<Period>('0')
  // Always a full date, even though the screen shows just its month or year. The day can't be
  // selected, so moving from 31 January to February gives "2024-02-31"; take only the year and
  // month from it.
  const [date, setDate] = useState(() => dayjs().format('YYYY-MM-DD'))
  const query = historyQuery(period, date, member.data?.id)
  // Holds the request back until the member has loaded, as the query would otherwise be built
  // without their id.
  const request = member.loading ? undefined : query
  // An undefined request makes the loader return undefined without calling the API. As the request
  // is the dependency, the load runs again once the member is there, or when the period or date
  // changes.
  const history = useLoad(() => request && mallApi.queryUserProfitHistory(request), [request])
  // Also runs before anything has loaded, with undefined. The empty notice therefore checks
  // `history.data` as well, so that it doesn't appear during loading or after a failed first load.
  const entries = historyEntries(history.data?.history)
  // Decides how much of the date is shown and selectable. For "2024-05-17", the heading is
  // "2024-05" and the button "05" by day; by month they are "2024" and "all", and the picker has
  // no month column.
  const byDay = period === '0'

  return (
    <View style={styles.screen}>
      <ScreenHeader leftWidth={sideWidth} rightWidth={sideWidth}>
        <BarTab<Period>
          type="line"
          scrollable={false}
          options={[
            { label: $t('income.dayTotal'), value: '0' },
            { label: $t('income.monthTotal'), value: '1' },
          ]}
          current={period}
          onCurrentChange={(next) => (next === period ? void history.reload() : setPeriod(next))}
          activeColor={colors.accent}
          defaultColor={colors.textSoft}
          wrapperStyle={styles.tabs}
        />
      </ScreenHeader>
      <ScrollView
        refreshControl={<PullRefresh onRefresh={history.reload} />}
        contentContainerStyle={[styles.list, { paddingBottom: bottom + space.xl }]}
      >
        <View style={styles.head}>
          <Txt style={type.title}>{date.slice(0, byDay ? 7 : 4)}</Txt>
          <Press small onPress={() => sheet.current?.open()} style={styles.date}>
            <Picture
              source={loadImage('dateIcon')}
              label={$t('common.selectDate')}
              fit="contain"
              style={styles.icon}
            />
            <Txt style={type.strong}>{byDay ? date.slice(5, 7) : 'all'}</Txt>
          </Press>
        </View>
        {history.data ? null : (
          <LoadStatus
            loading={member.loading || history.loading}
            error={history.error}
            onRetry={history.reload}
          />
        )}
        {entries.map((entry) => (
          <ProfitCard key={entry.date} entry={entry} />
        ))}
        {entries.length ? <Txt style={styles.end}>{$t('text.noMoreData')}</Txt> : null}
        {history.data && !entries.length ? <Empty tipText={$t('text.noGoods')} iconType="goods" /> : null}
      </ScrollView>

      <TitledSheet ref={sheet} title={$t('common.selectDate')} height={tpx(400)}>
        <DatePickerPopup
          initialDate={date}
          haveMonth={byDay}
          onCancel={() => sheet.current?.close()}
          onDateSelect={(chosen) => {
            // The sheet closes first in both cases, so the list behind it is visible while it
            // loads.
            sheet.current?.close()
            // Setting the same date would change no state and so load nothing. Confirming the date
            // unchanged is treated as a wish to refresh.
            if (chosen === date) void history.reload()
            else setDate(chosen)
          }}
        />
      </TitledSheet>
    </View>
  )
}

/**
 * Shows the totals of one entry next to the sums of the member's own orders and those of their
 * fans.
 */
function ProfitCard({ entry }: { entry: ProfitEntry }) {
  // The detail may be missing from an entry, in which case `sumsOf` receives undefined for both
  // kinds of orders.
  const ownOrders = sumsOf(entry.userProfitDetail?.myOrder)
  const fanOrders = sumsOf(entry.userProfitDetail?.fansOrder)
  // Each key is used as the React key and as the end of a translation key: 'numOfMyOrder' is
  // looked up as `income.numOfMyOrder`. Amounts get the currency sign here, and a missing total
  // shows as ¥0. The last two are counts and stay plain.
  const facts: [string, string][] = [
    ['totalEstProfit', `¥${entry.totalEstProfit || 0}`],
    ['totalSettleProfit', `¥${entry.totalSettleProfit || 0}`],
    ['myOrderEstProfit', `¥${ownOrders.income}`],
    ['fansOrderEstProfit', `¥${fanOrders.income}`],
    ['numOfMyOrder', ownOrders.orders],
    ['numOfFansOrder', fanOrders.orders],
  ]
  return (
    <Card style={styles.card}>
      <View style={styles.title}>
        <View style={styles.badge}>
          <Picture source={loadImage('dateIcon')} fit="contain" tint={colors.price} style={styles.icon} />
        </View>
        <Txt style={type.subtitle}>{entry.date}</Txt>
      </View>
      <View style={styles.facts}>
        {facts.map(([key, value]) => (
          <View key={key} style={styles.fact}>
            <Txt style={styles.label}>{$t(`income.${key}`)}</Txt>
            <Txt style={styles.value}>{value}</Txt>
          </View>
        ))}
      </View>
    </Card>
  )
}

/**
 * Facts are half as wide as the card, so the six of them wrap into three rows of two. The space
 * between the columns is padding inside each fact: a column gap would make two halves wider than
 * the row and push every second fact onto a new line.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  tabs: { justifyContent: 'center' },
  list: { gap: space.m, padding: space.m },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  date: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  icon: { width: tpx(16), height: tpx(16) },
  end: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
  card: { paddingVertical: space.l, gap: space.m },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  badge: {
    width: tpx(28),
    height: tpx(28),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: tpx(14),
    backgroundColor: colors.dangerSoft,
  },
  facts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.m },
  fact: { width: '50%', paddingRight: space.s, gap: space.xs },
  label: { ...type.caption, color: colors.textSoft },
  value: { ...type.strong, color: colors.price },
})
