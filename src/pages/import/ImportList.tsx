/*
 * Draws a list of entries between a heading and a sticky footer. It holds no state of its own:
 * entries, selection and paging come in through `state`, while taps and scrolling go out through
 * `model` and the callbacks, and the result shows once the caller renders again. The whole `state`
 * is passed as the list's `extraData`, since a change of selection alone may leave `entries` the
 * same and the rows would then not be redrawn.
 */
import { FlashList } from '@shopify/flash-list'
import type { ReactElement } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { ListFrame } from '@/components/lists/ListFrame'
import { LiveRegion } from '@/components/LiveRegion'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { Spinner } from '@/components/Spinner'
import { colors, space, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

import { selectableOf, type PageImport, type PageImportState } from './pageImport'
import type { ImportRules } from './rules/imports'

interface ImportListProps<Entry, Output> {
  /**
   * `keyOf` identifies the rows, so two entries must not share a key. `canSelectAll` decides
   * whether the footer has the checkbox for the whole list.
   */
  rules: ImportRules<Entry, Output>
  /**
   * `loadMore` and `toggleAll` are handed over as bare callbacks, so they have to work without
   * `model` as their `this`.
   */
  model: PageImport<Entry, Output>
  state: PageImportState<Entry>
  /** Heading, with the number of entries. */
  title: string
  refreshText?: string
  onRefresh: () => void
  /**
   * Called for each row that the list draws. It has to look up by itself whether the entry is
   * selected, because only the entry and its index are passed.
   */
  renderEntry: (entry: Entry, index: number) => ReactElement
  /** Text with the number of selected entries. */
  count: string
  importText: string
  /**
   * Keeps the button busy, as `isWaiting` does, but takes precedence in the choice of the busy
   * text.
   */
  isImporting: boolean
  /** Whether entries, or the details of selected entries, are still loading. */
  isWaiting?: boolean
  onImport: () => void
}

/** Lists the orders or cart lines that a marketplace site has posted. Members select those to import. */
export function ImportList<Entry, Output>({
  rules,
  model,
  state,
  title,
  refreshText = $t('actions.refresh'),
  onRefresh,
  renderEntry,
  count,
  importText,
  isImporting,
  isWaiting = false,
  onImport,
}: ImportListProps<Entry, Output>) {
  // In the list's footer, `isLoadingMore` is tested before `hasMore`. The text stays empty while
  // more can be loaded but nothing is loading, and the end of the list is announced only if both
  // are false.
  const { entries, selected, isLoadingMore, hasMore } = state
  // Compares counts, not keys, so it relies on `selected` holding only selectable entries. With 3
  // selectable entries, 2 selected give false and 3 give true. The test for more than 0 keeps the
  // box unchecked when nothing is selectable, where 0 would equal 0.
  const areAllSelected = selected.size > 0 && selected.size === selectableOf(rules, state).length
  return (
    <View style={styles.list}>
      <View style={styles.head}>
        <Txt style={type.subtitle}>{title}</Txt>
        <Press small onPress={onRefresh}>
          <Txt style={styles.link}>{refreshText}</Txt>
        </Press>
      </View>
      <ListFrame>
        <FlashList
          data={entries}
          extraData={state}
          keyExtractor={rules.keyOf}
          renderItem={({ item, index }) => renderEntry(item, index)}
          maintainVisibleContentPosition={{ disabled: true }}
          onEndReached={model.loadMore}
          onEndReachedThreshold={0.1}
          ListFooterComponent={
            <LiveRegion style={styles.footer}>
              {isLoadingMore ? <Spinner silent /> : null}
              <Txt style={styles.footerText}>
                {isLoadingMore
                  ? $t('taobao.orderImport.loadingMore')
                  : hasMore
                    ? ''
                    : $t('taobao.orderImport.noMoreData')}
              </Txt>
            </LiveRegion>
          }
        />
      </ListFrame>
      <StickyFooter>
        {rules.canSelectAll ? (
          <Press
            small
            role="checkbox"
            aria-checked={areAllSelected}
            onPress={model.toggleAll}
            style={styles.all}
          >
            <CheckCircle isSelected={areAllSelected} />
            <Txt style={type.body}>{$t('taobao.selectAll')}</Txt>
          </Press>
        ) : null}
        <Txt style={styles.count}>{count}</Txt>
        <PrimaryButton
          text={importText}
          busyText={$t(isImporting ? 'taobao.orderImport.importing' : 'messages.loading')}
          busy={isImporting || isWaiting}
          disabled={!selected.size}
          onPress={onImport}
          style={styles.button}
        />
      </StickyFooter>
    </View>
  )
}

/**
 * `list` fills its parent and has a background, which is how it covers the marketplace site that
 * keeps running beneath it.
 */
const styles = StyleSheet.create({
  list: { ...StyleSheet.absoluteFill, backgroundColor: colors.page },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
  },
  link: { ...type.body, color: colors.accent },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    height: tpx(56),
  },
  footerText: { ...type.caption, color: colors.textFaint },
  all: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  count: { ...type.caption, flex: 1, color: colors.textSoft },
  button: { minWidth: tpx(110) },
})
