/*
 * Builds the group of overlay samples: toasts, dialogs, bottom sheets and slide-in panels. Toasts,
 * alerts and the loading overlay are opened by plain function calls, while sheets and panels are
 * mounted with the sample and opened through a ref. `Action` is the button that starts them, and
 * the same payment dialog and loading helper serve both the page and a sheet, which shows how
 * overlays stack.
 */
import { useRef, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { showActionSheet, showAlert, showToast } from '@/utils/messages'
import { showErrorToast, showSuccessToast, showWarningToast } from '@/utils/pageToast'
import { hidePageLoading, showPageLoading } from '@/utils/pageLoading'

import type { SlideDirection } from '../../overlays/ModalContent'
import type { PopupHandle } from '../../overlays/popupHandle'
import { PopupModal } from '../../overlays/PopupModal'
import { SimplePopupModal } from '../../overlays/SimplePopupModal'
import { Press } from '../../Press'
import { colors, radius, space, type } from '../../style'
import { Txt } from '../../Txt'
import { TxtInput } from '../../TxtInput'
import type { KitGroup } from '../KitPage'

/**
 * Has no state; what a press does comes entirely from the caller.
 */
const Action = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Press onPress={onPress} style={styles.action}>
    <Txt style={styles.actionText}>{text}</Txt>
  </Press>
)

const Row = ({ children }: { children: ReactNode }) => <View style={styles.row}>{children}</View>

/**
 * Returns at once and leaves the hiding to a timer. The timer isn't tied to a component, so the
 * overlay is also hidden if the sample has been unmounted by then.
 */
const loadFor = (time: number) => {
  showPageLoading()
  setTimeout(hidePageLoading, time)
}

/**
 * Shows a toast after 'Pay'. 'Not now' has no handler, so nothing follows it here.
 */
const confirmPayment = () =>
  showAlert('Pay NT$ 350?', 'The amount is taken from your balance.', [
    { text: 'Not now', style: 'cancel' },
    { text: 'Pay', onPress: () => showSuccessToast('Paid') },
  ])

/**
 * Holds three sheets, each with its own ref. They stay mounted next to the buttons, and `open()`
 * shows them.
 */
function Sheets() {
  // A ref is null until its sheet has mounted, hence the `?.` in the handlers.
  const plain = useRef<PopupHandle>(null)
  // Opened from the page and also from inside the first sheet. That second way doesn't close the
  // first sheet, so the form appears while the other is still open.
  const form = useRef<PopupHandle>(null)
  const guarded = useRef<PopupHandle>(null)
  return (
    <Row>
      <Action text="Sheet" onPress={() => plain.current?.open()} />
      <Action text="Sheet with a form" onPress={() => form.current?.open()} />
      <Action text="Sheet that asks before closing" onPress={() => guarded.current?.open()} />
      <SimplePopupModal ref={plain} label="Shipping routes" borderRadius={radius.sheet} showCloseButton>
        <Txt style={type.title}>Shipping routes</Txt>
        <Row>
          <Action text="Toast" onPress={() => showToast('Copied')} />
          <Action text="Loading" onPress={() => loadFor(1500)} />
          <Action text="Alert" onPress={confirmPayment} />
          <Action text="Second sheet" onPress={() => form.current?.open()} />
        </Row>
      </SimplePopupModal>
      <SimplePopupModal ref={form} label="Nickname" height={240} borderRadius={radius.sheet} showCloseButton>
        <Txt style={type.title}>Nickname</Txt>
        <TxtInput placeholder="Your name" style={styles.field} />
      </SimplePopupModal>
      <SimplePopupModal
        ref={guarded}
        label="Unsaved"
        height="50%"
        borderRadius={radius.sheet}
        canClose={() => {
          // The alert is answered later, but `canClose` must return now. So it refuses, and the
          // sheet stays until 'Close' calls `close()` on the handle.
          showAlert('Close without saving?', '', [
            { text: 'Stay', style: 'cancel' },
            { text: 'Close', onPress: () => guarded.current?.close() },
          ])
          // Without this refusal, the sheet could go before the question is answered.
          return false
        }}
      >
        <Txt>Tap beside the sheet.</Txt>
      </SimplePopupModal>
    </Row>
  )
}

/**
 * Makes one button and one panel for a side of the screen. As a component, it gives each of the
 * four directions a ref of its own, so a button opens just its own panel.
 */
function Panel({ from }: { from: SlideDirection }) {
  const panel = useRef<PopupHandle>(null)
  return (
    <>
      <Action text={`From ${from}`} onPress={() => panel.current?.open()} />
      <PopupModal ref={panel} label={`Panel from ${from}`} slideDirection={from} height={300}>
        <Txt style={type.title}>Filters</Txt>
      </PopupModal>
    </>
  )
}

/**
 * `warehouses` is declared below. It is read when 'Choices' is pressed, long after the module has
 * loaded.
 */
const group: KitGroup = {
  title: 'Overlays',
  samples: {
    // Neutral toasts come from `messages`, while those with a status come from `pageToast`.
    Toasts: () => (
      <Row>
        <Action text="Info" onPress={() => showToast('Copied')} />
        <Action text="Success" onPress={() => showSuccessToast('Saved')} />
        <Action text="Warning" onPress={() => showWarningToast('Almost full')} />
        <Action text="Error" onPress={() => showErrorToast('Not sent')} />
      </Row>
    ),
    // The note passes a title and nothing else, so the alert has to supply its own text and button
    // defaults.
    Dialogs: () => (
      <Row>
        <Action text="Question" onPress={confirmPayment} />
        <Action text="Note" onPress={() => showAlert('The parcel has arrived')} />
        <Action text="Choices" onPress={() => showActionSheet(warehouses)} />
        <Action text="Loading overlay" onPress={() => loadFor(1500)} />
      </Row>
    ),
    'Bottom sheets': Sheets,
    'Slide-in panels': () => (
      <Row>
        {(['bottom', 'top', 'left', 'right'] as const).map((from) => (
          <Panel key={from} from={from} />
        ))}
      </Row>
    ),
  },
}
export default group

/**
 * Options for the action sheet. `destructiveButtonIndex` counts from 0, so 2 marks 'Remove'; it
 * has to move along if the list is reordered.
 */
const warehouses = {
  title: 'Warehouse',
  itemList: ['Guangzhou', 'Shenzhen', 'Remove'],
  destructiveButtonIndex: 2,
  // Adds 1 to show a position that counts from 1: index 0, 'Guangzhou', gives "Chosen: 1".
  success: ({ tapIndex }: { tapIndex: number }) => showToast(`Chosen: ${tapIndex + 1}`),
  // Leaving the sheet without a choice takes this path instead of `success`.
  cancel: () => showToast('Cancelled'),
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, marginVertical: space.s },
  action: {
    minHeight: 44,
    paddingHorizontal: space.l,
    justifyContent: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.surface,
    borderWidth: 1,
    borderColor: colors.line,
  },
  actionText: { ...type.body, color: colors.accent },
  field: {
    marginTop: space.l,
    height: 44,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
})
