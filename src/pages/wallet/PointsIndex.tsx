/*
 * Shows the member's total of points above a paged list of their changes. The total and the list
 * load separately, so either can fail while the other still appears. Refreshing the list also
 * reloads the total, which keeps the two in step. The help button in the header opens an alert
 * with the numbered rules.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { PagedList } from '@/components/lists/PagedList'
import { useList } from '@/components/lists/useList'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { PointsFlow } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useShortCurrency } from '@/utils/currency'
import { showAlert } from '@/utils/messages'
import { getback } from '@/utils/navigation'

/**
 * Keys below `messages.`. Their order here sets their numbers in the explanation.
 */
const rules = [
  'pointsCanDeductShipping',
  'earnPointsByOrdering',
  'pointsRealTimeAfterConsumption',
  'pointsRecoveryAfterOrderCancellation',
]

/**
 * Numbers the rules from 1 and puts a blank line between them, so index 0 becomes "1." followed by
 * its translated text.
 */
const showExplanation = () =>
  showAlert(
    $t('common.pointsDescription'),
    rules.map((rule, index) => `${index + 1}.${$t(`messages.${rule}`)}`).join('\n\n'),
    [{ text: $t('actions.back') }],
  )

/** The member's points and their changes. */
export default function PointsIndex() {
  const { bottom } = useSafeAreaInsets()
  // Its result stays apart from the list's: `Balance` gets undefined as long as there is no data,
  // but 0 if the data came without `integral`. The retry handler is passed only after a failure.
  const fund = useLoad(() => mainApi.queryByCollectionUserId({ param: {} }))
  // Loads the changes 10 at a time. If loading fails, `tipText` below is false, so that the
  // failure isn't presented as an absence of records.
  const list = useList<PointsFlow>({ pageSize: 10, fetchData: pageFetcher(mainApi.queryPagePointsList1) })
  return (
    <View style={styles.screen}>
      <View style={styles.header}>
        <Picture source={loadImage('integralBg')} fit="fill" style={StyleSheet.absoluteFill} />
        <ScreenHeader
          title={$t('common.myPoints')}
          backgroundColor="transparent"
          rightIcon="help"
          rightLabel={$t('common.pointsDescription')}
          onRightClick={showExplanation}
        />
        <Balance
          points={fund.data ? (fund.data.integral ?? 0) : undefined}
          onRetry={fund.failed ? fund.reload : undefined}
        />
      </View>
      <PagedList
        list={list}
        onRefresh={() => void fund.reload()}
        empty={<Empty iconType="order" tipText={!list.failed && $t('common.noRecords')} />}
        contentContainerStyle={{ padding: space.m, paddingBottom: bottom + space.xl }}
        renderRow={(flow) => <PointsItem data={flow} />}
      />
    </View>
  )
}

interface BalanceProps {
  /**
   * Undefined means that the total isn't known, which differs from a total of 0.
   */
  points?: number | string
  /** Reloads the points. Only set if they failed to load. */
  onRetry?: () => void
}

/**
 * Shows the total and, next to it, the same number with the currency symbol, so one point appears
 * as one unit of the currency: 120 points read "120" and "= 120" plus the symbol. The button
 * beside it calls `getback`, which takes the member away from this screen.
 */
function Balance({ points, onRetry }: BalanceProps) {
  const { nowCurrencySymbol = '' } = useShortCurrency()
  // Compares with undefined instead of testing for a truthy value, since a total of 0 has to
  // appear as 0 and not as "--". The retry button needs both a handler and an unknown total, so it
  // never stands next to a figure.
  const isKnown = points !== undefined
  return (
    <View style={styles.balance}>
      <View style={styles.points}>
        <View style={styles.line}>
          <Picture source={loadImage('gold')} fit="contain" style={styles.icon} />
          <Txt style={styles.soft}>{$t('common.availablePoints')}</Txt>
        </View>
        <View style={styles.figures}>
          <Txt style={styles.figure}>{isKnown ? points : '--'}</Txt>
          {isKnown ? <Txt style={styles.soft}>{`= ${points}${nowCurrencySymbol}`}</Txt> : null}
          {onRetry && !isKnown ? (
            <Press small onPress={onRetry}>
              <Txt style={styles.retry}>{$t('actions.retry')}</Txt>
            </Press>
          ) : null}
        </View>
      </View>
      <Press onPress={getback} style={styles.earn}>
        <Txt style={styles.earnText}>{$t('actions.earnPoints')}</Txt>
      </Press>
    </View>
  )
}

/** A change of the points: increases are red, decreases green. */
function PointsItem({ data }: { data: PointsFlow }) {
  // A missing or non-numeric change becomes 0 instead of NaN. The sign is then written separately
  // from the absolute value: -30 gives "-30" in green, 15 gives "+15" in red, and 0 counts as an
  // increase, "+0".
  const change = Number(data.changeIntegral) || 0
  return (
    <View style={styles.item}>
      <View style={styles.facts}>
        <Txt style={type.strong}>{getTransfersTextByKey(data.typeName)}</Txt>
        {data.orderCode ? (
          <Txt selectable style={styles.soft}>
            {`${$t('common.sourceOrderNumber')}：${data.orderCode}`}
          </Txt>
        ) : null}
        {data.createTime ? <Txt style={styles.soft}>{data.createTime}</Txt> : null}
      </View>
      <Txt style={[type.title, { color: change < 0 ? '#1EA908' : '#E85953' }]}>
        {`${change < 0 ? '-' : '+'}${Math.abs(change)}`}
      </Txt>
    </View>
  )
}

/**
 * `points` and `facts` take the width that the button or the change leaves. `figures` may wrap, so
 * that a long total moves its value in currency to the next line.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  header: { paddingBottom: space.l },
  balance: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    marginHorizontal: space.m,
    marginTop: space.s,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  points: { flex: 1, gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  icon: { width: tpx(18), height: tpx(18) },
  soft: { ...type.caption, color: colors.textSoft },
  retry: { ...type.strong, color: colors.accent },
  figures: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  figure: { ...type.figure, fontSize: tpx(32), lineHeight: tpx(40) },
  earn: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  earnText: { ...type.strong, color: colors.onAccent },
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    marginBottom: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  facts: { flex: 1, gap: space.xs },
})
