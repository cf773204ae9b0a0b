/*
 * Offers the saved buyers in a bottom sheet for selection. The parent owns the list, its load
 * state and the current choice; the sheet reports a tap through a callback and closes itself
 * through the parent's ref. A link at the bottom leaves for the screen that adds a buyer.
 */
import type { Ref } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import type { Loaded } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import type { InvoiceTitle } from '@/services/mainApi/invoice'
import type { Id } from '@/services/mainApi/types'
import { navigationService } from '@/utils/navigationService'

/**
 * The sheet keeps no state, so the check mark moves only when the parent passes another
 * `chosenId`.
 */
interface TitleSheetProps {
  /**
   * Shared with the parent: the parent can control the sheet through it, and the sheet uses the
   * same handle to close itself.
   */
  ref: React.RefObject<PopupHandle | null>
  titles: InvoiceTitle[]
  /**
   * Matters only while `titles` is empty. Buyers that are already there stay visible during a
   * reload or after a failed one.
   */
  load: Loaded<unknown>
  /**
   * Compared with `===`, so it must have the same type as the ids in the list: '7' would not mark
   * the buyer with id 7. Undefined means that nothing is selected.
   */
  chosenId?: Id
  onChoose: (title: InvoiceTitle) => void
}

/** Lists the saved buyers. The selected buyer fills the application. */
export function TitleSheet({ ref, titles, load, chosenId, onChoose }: TitleSheetProps) {
  // Closes the sheet before reporting, so the parent does not have to close it in `onChoose`.
  // Tapping the buyer that is already selected reports it again.
  const choose = (title: InvoiceTitle) => {
    ref.current?.close()
    onChoose(title)
  }
  // Closes the sheet first, so that it is not still open when the member returns from the edit
  // screen. Navigating without an id opens an empty form.
  const add = () => {
    ref.current?.close()
    navigationService.navigate('InvoiceTitleEdit')
  }
  // An empty list has two meanings: while loading or after a failure the status with its retry is
  // shown, and only a finished load without buyers shows the empty message. The link for adding
  // stands outside the scroll view, so it stays reachable below a long list.
  return (
    <TitledSheet
      ref={ref as Ref<PopupHandle>}
      title={$t('invoice.selectInvoiceTitle')}
      height={tpx(460)}
      showCloseButton
    >
      <ScrollView style={styles.list}>
        {titles.map((title) => (
          <Press
            key={String(title.id)}
            aria-selected={title.id === chosenId}
            onPress={() => choose(title)}
            style={styles.title}
          >
            <View style={styles.texts}>
              <Txt style={type.strong}>{title.titleName || '--'}</Txt>
              {title.taxNumber ? <Txt style={styles.soft}>{title.taxNumber}</Txt> : null}
            </View>
            {title.id === chosenId ? <Txt style={styles.icon}>✓</Txt> : null}
          </Press>
        ))}
        {titles.length > 0 ? null : load.loading || load.failed ? (
          <LoadStatus loading={load.loading} error={load.error} onRetry={load.reload} />
        ) : (
          <Empty iconType="addr" padding="0px" tipText={$t('invoice.noInvoiceTitle')} />
        )}
      </ScrollView>
      <Press onPress={add} style={styles.add}>
        <Txt style={styles.addText}>{`+ ${$t('invoice.addNewTitle')}`}</Txt>
      </Press>
    </TitledSheet>
  )
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  title: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: tpx(56),
    marginHorizontal: space.l,
    paddingVertical: space.s,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  texts: { flex: 1 },
  soft: { ...type.caption, color: colors.textSoft },
  icon: { ...type.title, color: colors.accent },
  add: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  addText: { ...type.button, color: colors.accent },
})
