/*
 * Lists the outcome of a send in a sheet, one row per forecast with its number, status and reason.
 * The parent opens it through the ref and hands over the results, which replace those of the
 * previous send. The rows and the copy links are derived from that one state on each render.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { PackageForecastResult } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { copyText } from '@/utils/copyText'

/**
 * The parent can only open the sheet. Closing it is left to the sheet itself.
 */
export interface ForecastResultHandle {
  open: (results: PackageForecastResult[]) => void
}

interface ForecastResultSheetProps {
  ref?: Ref<ForecastResultHandle>
  /**
   * Called after the sheet has been told to close. The parent decides where to go.
   */
  onViewPackages: () => void
}

export function ForecastResultSheet({ ref, onViewPackages }: ForecastResultSheetProps) {
  const sheet = useRef<PopupHandle>(null)
  const [results, setResults] = useState<PackageForecastResult[]>([])
  // The rows are set in the same step in which the sheet is opened, so it doesn't stay on the rows
  // of an earlier send. Without a dependency list the handle is rebuilt on each render, which
  // costs little because it only uses a state setter and a ref.
  useImperativeHandle(ref, () => ({
    open: (next) => {
      setResults(next)
      sheet.current?.open()
    },
  }))
  const close = () => sheet.current?.close()
  // Closes first, because the callback may navigate away from the screen that holds the sheet.
  const viewPackages = () => {
    close()
    onViewPackages()
  }
  const title = $t('waitForPredictionOrderComp.executionResult')
  // `status` is tested for truthiness, so it must be a real boolean by now; a text such as "false"
  // would count as a success. This is why `saveForecasts` parses the flags of a reply. With three
  // results of which one failed, the groups hold 3, 2 and 1 numbers. If none failed, the last
  // group is empty and its link is left out below.
  const copies = [
    { key: 'common.copyNumbers', listed: results },
    { key: 'common.copySuccessNumbers', listed: results.filter(({ status }) => status) },
    { key: 'common.copyFailedNumbers', listed: results.filter(({ status }) => !status) },
  ]

  // A tap on the background doesn't close the sheet, so a stray tap can't dismiss results that
  // nothing here can bring back. Rows are keyed by index, since a number needn't be unique, and
  // the list is only ever replaced as a whole. Copied numbers are joined with one per line.
  return (
    <TitledSheet ref={sheet} title={title} showCloseButton height={tpx(500)} modelBgClickToClose={false}>
      <View style={styles.copies}>
        {copies
          .filter(({ listed }) => listed.length > 0)
          .map(({ key, listed }) => (
            <Press
              key={key}
              onPress={() => copyText(listed.map(({ firstWaybillNo }) => firstWaybillNo).join('\n'))}
              style={styles.copyAll}
            >
              <Txt style={styles.link}>{$t(key)}</Txt>
            </Press>
          ))}
      </View>
      <View style={[styles.row, styles.head]}>
        <Txt style={[styles.number, styles.headText]}>{$t('common.forecastNumber')}</Txt>
        <Txt style={[styles.status, styles.headText]}>{$t('common.status')}</Txt>
        <Txt style={[styles.reason, styles.headText]}>{$t('common.reason')}</Txt>
      </View>
      <ScrollView style={styles.rows}>
        {results.map(({ firstWaybillNo, status, message }, index) => (
          <View key={index} style={styles.row}>
            <View style={[styles.number, styles.numberLine]}>
              <Txt style={styles.numberText}>{firstWaybillNo}</Txt>
              <Press
                small
                label={`${$t('actions.copy')} ${firstWaybillNo}`}
                onPress={() => copyText(firstWaybillNo)}
              >
                <Txt style={styles.link}>{$t('actions.copy')}</Txt>
              </Press>
            </View>
            <Txt style={[styles.status, status ? styles.success : styles.failed]}>
              {$t(status ? 'common.success' : 'common.failed')}
            </Txt>
            <Txt style={[styles.reason, styles.reasonText]}>{getTransfersTextByKey(message)}</Txt>
          </View>
        ))}
      </ScrollView>
      <PrimaryButton text={$t('common.viewPackages')} onPress={viewPackages} style={styles.button} />
    </TitledSheet>
  )
}

/**
 * The column widths 5, 2 and 4 are shared by the head and the rows, which keeps them aligned. The
 * copy link wraps below a number that is too long for its column.
 */
const styles = StyleSheet.create({
  copies: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, paddingHorizontal: space.l },
  copyAll: {
    minHeight: tpx(32),
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  link: { fontSize: tpx(12), color: colors.accent },
  rows: { flex: 1 },
  row: {
    flexDirection: 'row',
    gap: space.s,
    paddingVertical: space.m,
    marginHorizontal: space.l,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  head: { paddingVertical: space.s, marginTop: space.s },
  headText: { ...type.caption, color: colors.textFaint },
  number: { flex: 5 },
  numberLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  numberText: { ...type.strong, flexShrink: 1 },
  status: { flex: 2, fontSize: tpx(13) },
  success: { color: colors.success },
  failed: { color: colors.danger },
  reason: { flex: 4 },
  reasonText: { ...type.caption, color: colors.textSoft },
  button: { marginHorizontal: space.l, marginTop: space.m },
})
