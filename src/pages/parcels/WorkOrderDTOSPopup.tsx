/*
 * Shows the issues of a shipping order as a vertical timeline in a popup. The parent opens and
 * closes it through a ref, and the issues arrive with the open call, not as a prop. They are kept
 * in state here, and the popup itself is driven through a second, inner ref.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { PopupModal } from '@/components/overlays/PopupModal'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { WorkOrderDTO } from '@/services/mainApi/types'

export interface WorkOrderHandle {
  /** Without a list the last one shows again. */
  open: (issues?: WorkOrderDTO[]) => void
  close: () => void
}

/** What has held up a shipping order, from the first issue to the latest. */
export function WorkOrderDTOSPopup({ ref }: { ref?: Ref<WorkOrderHandle> }) {
  const sheet = useRef<PopupHandle>(null)
  // Is not cleared on closing, which is what lets a later open without a list show the same
  // issues.
  const [issues, setIssues] = useState<WorkOrderDTO[]>([])
  useImperativeHandle(ref, () => ({
    open: (next) => {
      // Only a missing list keeps the old one. An empty array is truthy, so it replaces the issues
      // and the popup opens with just its title.
      if (next) setIssues(next)
      sheet.current?.open()
    },
    close: () => sheet.current?.close(),
  }))

  return (
    <PopupModal
      ref={sheet}
      label={$t('text.outboundIssue')}
      height={tpx(550)}
      borderRadius={20}
      disableDragToClose
    >
      <Txt role="heading" style={styles.title}>
        {$t('text.outboundIssue')}
      </Txt>
      <ScrollView contentContainerStyle={styles.steps}>
        {issues.map(({ categoryName = '', title = '', handleResult = '', submitTime }, index) => {
          // Relies on the caller's order, as nothing is sorted here: the last element counts as
          // the latest. Of three issues, the first two show a tick and a line down to the next,
          // while the third shows the number 3, has no line and is set in the strong style. A
          // single issue is at once first and latest and shows 1.
          const isLatest = index === issues.length - 1
          return (
            <View key={index} style={styles.step}>
              <View style={styles.rail}>
                <View style={[styles.dot, isLatest && styles.dotLatest]}>
                  <Txt style={styles.dotText}>{isLatest ? index + 1 : '✓'}</Txt>
                </View>
                {isLatest ? null : <View style={styles.line} />}
              </View>
              <View style={styles.issue}>
                <Txt style={isLatest ? type.strong : type.body}>{`[${categoryName}]${title}`}</Txt>
                <Txt style={type.body}>{`${$t('text.handleResult')}:${handleResult}`}</Txt>
                <Txt style={styles.time}>{submitTime}</Txt>
              </View>
            </View>
          )
        })}
      </ScrollView>
    </PopupModal>
  )
}

/**
 * Shared by width and height so that the dot stays as wide as it is high.
 */
const dotSize = tpx(22)

/**
 * The rail stretches to the height of its step and the line takes what the dot leaves. Spacing
 * between steps is bottom padding inside the issue, not a gap between steps, so the line runs
 * through it and reaches the next dot.
 */
const styles = StyleSheet.create({
  title: { ...type.subtitle, textAlign: 'center', paddingVertical: space.l },
  steps: { paddingHorizontal: space.l, paddingBottom: space.xl },
  step: { flexDirection: 'row', gap: space.m },
  rail: { alignItems: 'center' },
  dot: {
    width: dotSize,
    height: dotSize,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: colors.textFaint,
  },
  dotLatest: { backgroundColor: colors.text },
  dotText: { fontSize: tpx(12), color: colors.onAccent },
  line: { flex: 1, width: 1, backgroundColor: colors.line },
  issue: { flex: 1, gap: space.xs, paddingBottom: space.xl },
  time: { ...type.caption, color: colors.textFaint },
})
