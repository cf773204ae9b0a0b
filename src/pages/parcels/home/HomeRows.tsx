/*
 * Turns the state of a paged parcel list into rows and a footer. Without rows, it shows an error,
 * a spinner or the message that there are no parcels. With rows, these stay visible whatever
 * happens: an outdated list gets a strip above them, while the state of the next page appears
 * below them.
 */
import { Fragment, type ReactElement } from 'react'
import { StyleSheet, View } from 'react-native'

import { Empty } from '@/components/Empty'
import { LiveRegion } from '@/components/LiveRegion'
import { LoadStatus } from '@/components/LoadStatus'
import { Press } from '@/components/Press'
import { Spinner } from '@/components/Spinner'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { loadingErrorText } from '@/utils/errors'

import type { FormattedPackage } from '../model'
import type { HomePages } from './useHomePages'

interface HomeRowsProps {
  list: HomePages
  renderRow: (parcel: FormattedPackage) => ReactElement
  /**
   * Used for a failed first load, an outdated list and a failure after the last page; other
   * failures retry just the next page.
   */
  onRetry: () => void
  /** Button below the message that the member has no parcels. */
  emptyAction?: ReactElement
}

/** Rows of a parcel list. The list has no scroll view of its own, but scrolls with the page design around it. */
export function HomeRows({ list, renderRow, onRetry, emptyAction }: HomeRowsProps) {
  const { items, loading, failed, error, isFinish, isOutdated, getNextPageList } = list
  // The order of these checks matters. A failure comes first, since an unfinished list would
  // otherwise show the spinner for good. An unfinished list without rows counts as waiting even if
  // no request is running, so the message about no parcels appears only once the list is known to
  // be empty.
  if (!items.length) {
    if (failed && !loading) return <LoadStatus error={error} onRetry={onRetry} />
    if (!isFinish || loading) return <Spinner style={styles.waiting} />
    return (
      <View style={styles.none}>
        <Empty iconType="express" padding="0px 0px 0px" tipText={$t('text.noPackages')} />
        {emptyAction}
      </View>
    )
  }
  // The strip above the rows already reports the error of an outdated list, so the footer does not
  // repeat it.
  const hasError = failed && !isOutdated
  // If the list is finished but has an error, there is no next page to fetch, so the footer's
  // retry calls `onRetry` instead of `getNextPageList`.
  return (
    <>
      {isOutdated ? (
        <LoadStatus strip loading={loading} text={loadingErrorText(error)} error={error} onRetry={onRetry} />
      ) : null}
      {items.map((parcel) => (
        <Fragment key={parcel.id}>{renderRow(parcel)}</Fragment>
      ))}
      {isFinish && !loading && !hasError ? (
        <View style={styles.footer}>
          <Txt style={styles.end}>{$t('text.noMoreData')}</Txt>
        </View>
      ) : (
        <LiveRegion style={styles.footer}>
          {loading ? (
            <Spinner />
          ) : hasError ? (
            <LoadStatus error={error} onRetry={isFinish ? onRetry : getNextPageList} />
          ) : (
            <Press onPress={getNextPageList} style={styles.more}>
              <Txt style={styles.moreText}>{$t('text.clickToShowMore')}</Txt>
            </Press>
          )}
        </LiveRegion>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  waiting: { paddingVertical: space.xxl },
  none: { alignItems: 'center', paddingBottom: space.xl },
  footer: { minHeight: touchTarget, justifyContent: 'center', alignItems: 'center' },
  end: { ...type.caption, color: colors.textFaint },
  more: { minHeight: touchTarget, justifyContent: 'center', paddingHorizontal: space.xl },
  moreText: { ...type.body, color: colors.accent },
})
