/*
 * Combines three loads into one screen: the member, their affiliate profit and their withdrawable
 * balance. The profit depends on the id from the member, while the balance loads by itself.
 * Figures that aren't known yet show a placeholder rather than zero, so that a slow or failed load
 * doesn't look like an income of nothing. The sheets for rules, withdrawal and account binding are
 * opened through refs, and a new binding makes the balance and the member load again.
 */
import { useRef, useState, type ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import type { RouteName } from '@/base/pagePaths'
import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { PullRefresh } from '@/components/lists/PullRefresh'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { BarTab } from '@/components/tabs/BarTab'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import { navigationService } from '@/utils/navigationService'

import { summaryWithTotal, incomeText, periodFigures, unknownText } from './figures'
import { IncomeRulePopup } from './IncomeRulePopup'
import { IncomeWithdrawalPopup } from './IncomeWithdrawalPopup'
import { SetAliAccountPopup } from './SetAliAccountPopup'
import { useMallUser } from './useMallUser'
import { alipayOf } from './withdrawalAccount'

/**
 * The order gives the numbers in the text: 'tip1' is shown as "1." and so on. The link to customer
 * service follows the last one.
 */
const tips = ['tip1', 'tip2', 'tip3', 'tip4']
/**
 * Matched by index with the result of `periodFigures`, so the order here has to follow the order
 * there. The first label belongs to `figures[0]`.
 */
const figureLabels = ['orderCount', 'estimatedProfit', 'settled']
/**
 * Looks up a text of this screen. `accountText` and `MoreLink` have a parameter of the same name,
 * which hides this function inside them.
 */
const text = (key: string) => $t(`incomeIndex.${key}`)

/** Shows the member's affiliate income and lets them withdraw it. */
export default function IncomeIndex() {
  const rules = useRef<PopupHandle>(null)
  // Its sheet is mounted only once the balance has loaded, so this ref is empty before that. The
  // withdraw button is disabled for as long.
  const withdrawal = useRef<PopupHandle>(null)
  // Opened from the account card, and by the withdraw button too if the account has no name yet. A
  // withdrawal thus starts with binding an account when none is complete.
  const binding = useRef<PopupHandle>(null)
  // '1' is today and '2' this month. Both summaries come with the same response, so switching
  // loads nothing.
  const [period, setPeriod] = useState('1')

  const member = useMallUser()
  const userId = member.data?.id
  // Without an id there is nothing to ask for, so the loader returns undefined. The dependency
  // starts the request as soon as the member's id arrives.
  const profit = useLoad(() => (userId ? mallApi.queryProfit({ userId }) : undefined), [userId])
  const fund = useLoad(() => mallApi.queryByUserId({ param: {} }))
  const account = alipayOf(member.data?.userWithdrawalList)
  // Tells three cases apart: a placeholder while the member is missing or outdated, "unbound" if
  // the member is current but the value is empty, and otherwise the value. Without the first case,
  // a member with an account would briefly appear to have none.
  const accountText = (text?: string) =>
    member.data && !member.isOutdated ? text || $t('common.unbind') : unknownText

  const summary = summaryWithTotal(profit.data)
  // The income of members without a mall account is known, too: zero.
  const isKnown = profit.data || (member.data && !userId)
  // Members without a mall account get here with no summary, so the functions that format the
  // figures have to accept undefined.
  const figures = periodFigures(period === '1' ? summary?.daySummary : summary?.monthSummary)
  // Finds a failed load that left the screen without current data. A failure whose data is still
  // current isn't reported. If several failed, the first in this order supplies the message:
  // profit, then balance, then member.
  const failed = [profit, fund, member].find((load) => load.failed && (!load.data || load.isOutdated))

  // Reloads all three, even if one failed, since the error notice shows just one of the failures.
  // The pull-to-refresh control gets a promise that resolves when they all have.
  const reload = () => Promise.all([profit, fund, member].map((load) => load.reload()))

  return (
    <View style={styles.screen}>
      <ScreenHeader
        title=" "
        backgroundColor="transparent"
        rightText={text('rules')}
        onRightClick={() => rules.current?.open()}
      />
      <ScrollView refreshControl={<PullRefresh onRefresh={reload} />} contentContainerStyle={styles.content}>
        {failed ? <LoadStatus error={failed.error} onRetry={() => void reload()} /> : null}
        <Card style={styles.card}>
          <Txt style={styles.soft}>{text('cumulativeIncomeTitle')}</Txt>
          <View style={styles.total}>
            <Txt style={styles.amount}>{isKnown ? incomeText(summary?.allProfit) : unknownText}</Txt>
            <Txt style={type.strong}>¥</Txt>
          </View>
          <View style={styles.tabs}>
            <BarTab
              type="line"
              options={[
                { label: text('todayIncome'), value: '1' },
                { label: text('thisMonthIncome'), value: '2' },
              ]}
              current={period}
              onCurrentChange={setPeriod}
              activeColor={colors.accent}
              defaultColor={colors.textSoft}
              containerStyle={styles.strip}
              barItemStyle={() => styles.tab}
              barItemTextStyle={() => type.caption}
              scrollable={false}
            />
            <MoreLink text={text('statistics')} route="IncomeHistory" />
          </View>
          <View style={styles.figures}>
            {figureLabels.map((label, index) => (
              <View key={label} style={styles.figure}>
                <Txt style={type.title}>{isKnown ? figures[index] : unknownText}</Txt>
                <Txt style={styles.caption}>{text(label)}</Txt>
              </View>
            ))}
          </View>
        </Card>

        <Card style={styles.card}>
          <View style={styles.head}>
            <Txt style={styles.soft}>{text('withdrawableBalance')}</Txt>
            <MoreLink text={text('detail')} route="BalanceRecord" />
          </View>
          <View style={styles.head}>
            <Txt style={type.figure}>{fund.data ? `${fund.data.fundBalance || 0}¥` : unknownText}</Txt>
            <Press
              disabled={!fund.data || !member.data || member.isOutdated}
              onPress={() => (account?.realName ? withdrawal : binding).current?.open()}
              style={styles.withdraw}
            >
              <Txt style={styles.withdrawText}>{text('withdrawImmediately')}</Txt>
            </Press>
          </View>
        </Card>

        <Card style={styles.card}>
          <View style={styles.head}>
            <Txt role="heading" style={type.subtitle}>
              {text('withdrawalAccount')}
            </Txt>
            <Press small onPress={() => binding.current?.open()}>
              <Txt style={styles.link}>{text('bindAlipay')}</Txt>
            </Press>
          </View>
          <LabelRow label={$t('wallets.name')}>{accountText(account?.realName)}</LabelRow>
          <LabelRow label={$t('wallets.account')}>{accountText(account?.account)}</LabelRow>
        </Card>

        <View style={styles.tips}>
          <View style={styles.tipTitle}>
            <Picture source={loadImage('info')} fit="contain" style={styles.info} />
            <Txt style={type.strong}>{$t('common.prompt.warningTip')}</Txt>
          </View>
          <Txt style={styles.caption}>
            {tips.map((key, index) => `${index + 1}.${text(key)} `).join('\n')}
            <Service /> {$t('actions.helpProcess')}。
          </Txt>
        </View>
        <BottomInset />
      </ScrollView>

      <IncomeRulePopup ref={rules} />
      {fund.data ? <IncomeWithdrawalPopup ref={withdrawal} fundInfo={fund.data} /> : null}
      <SetAliAccountPopup
        ref={binding}
        mallUser={member.data ?? {}}
        onSetAliAccountSuccess={() => {
          // The profit doesn't depend on the bound account and isn't loaded again.
          void fund.reload()
          // The account card and the choice between the two sheets read from the member, so both
          // would keep the old account without this.
          void member.reloadChanged()
        }}
      />
    </View>
  )
}

/**
 * A link that sits inside the text of the tips. It is a text and not a button, so that it flows
 * and wraps with the sentence around it.
 */
const Service = (): ReactNode => (
  <Txt role="link" style={styles.service} onPress={() => navigationService.navigate('ClientPage')}>
    {$t('actions.contactCustomerService')}
  </Txt>
)

/**
 * The icon points up by itself; `styles.arrow` turns it by 90 degrees, so that it points right.
 */
const MoreLink = ({ text, route }: { text: string; route: RouteName }) => (
  <Press small onPress={() => navigationService.navigate(route)} style={styles.more}>
    <Txt style={styles.soft}>{text}</Txt>
    <Picture source={loadImage('arrowUp')} fit="contain" tint={colors.textSoft} style={styles.arrow} />
  </Press>
)

/**
 * The tab strip takes the width of its content instead of a full row, and its tabs have no space
 * on the left. This lines the first tab up with the texts above and leaves room for the link on
 * the right.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingTop: 0, paddingBottom: space.xxl },
  card: { paddingVertical: space.l, gap: space.s },
  soft: { ...type.body, color: colors.textSoft },
  total: { flexDirection: 'row', alignItems: 'baseline', gap: space.xs },
  amount: { ...type.figure, fontSize: tpx(36), lineHeight: tpx(44), color: colors.price },
  // Long translations of the tabs move the link beside them to a new line.
  tabs: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  strip: { width: 'auto' },
  tab: { marginHorizontal: 0, marginRight: space.m, paddingHorizontal: 0 },
  figures: { flexDirection: 'row', marginTop: space.s },
  figure: { flex: 1, alignItems: 'center', gap: space.xs },
  caption: { ...type.caption, color: colors.textSoft },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  withdraw: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  withdrawText: { ...type.strong, color: colors.onAccent },
  link: { ...type.strong, color: colors.accent },
  more: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  arrow: { width: tpx(12), height: tpx(12), transform: [{ rotate: '90deg' }] },
  tips: { gap: space.s, paddingHorizontal: space.s },
  tipTitle: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  info: { width: tpx(16), height: tpx(16) },
  service: { ...type.caption, color: colors.accent },
})
