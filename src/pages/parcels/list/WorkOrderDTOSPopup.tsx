/*
 * Holds the list of problems in local state and shows it as steps in a modal sheet. A parent
 * passes no data as props: it calls `open` through the ref, which stores the list and then opens
 * the inner popup through a second ref. The sheet stays mounted with its state, which is why a
 * later `open` can show the earlier list again.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { Steps } from '@/components/form/Steps'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { PopupModal } from '@/components/overlays/PopupModal'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { WorkOrderDTO } from '@/services/mainApi/types'

export interface WorkOrderHandle {
  /** Opens the sheet. Without `issues`, shows the problems that were shown last. */
  open: (issues?: WorkOrderDTO[]) => void
  close: () => void
}

/** Sheet with the problems that have delayed a shipping order, the latest one last. */
export function WorkOrderDTOSPopup({ ref }: { ref?: Ref<WorkOrderHandle> }) {
  const sheet = useRef<PopupHandle>(null)
  const [issues, setIssues] = useState<WorkOrderDTO[]>([])
  useImperativeHandle(ref, () => ({
    open: (next) => {
      // An empty array counts as a list and replaces the old one; only a call without an argument
      // keeps it.
      if (next) setIssues(next)
      sheet.current?.open()
    },
    close: () => sheet.current?.close(),
  }))

  // The latest problem is the active step: three problems give `active` 2, and an empty list gives
  // -1, so no step is active.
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
        <Steps
          active={issues.length - 1}
          activeColor={colors.text}
          options={issues.map(({ categoryName = '', title = '', handleResult = '', submitTime }) => ({
            title: `[${categoryName}]${title}\n${$t('text.handleResult')}:${handleResult}`,
            desc: submitTime,
          }))}
        />
      </ScrollView>
    </PopupModal>
  )
}

const styles = StyleSheet.create({
  title: { ...type.subtitle, textAlign: 'center', paddingBottom: space.l },
  steps: { paddingHorizontal: space.s, paddingBottom: space.xl },
})
