/*
 * Shows a sheet in which the member picks a reason and confirms it. The `visible` prop is turned
 * into open and close calls on the sheet, while the form inside keeps the selection and the typed
 * text. Confirming only hands both to `onSubmit`; nothing is sent from here, and the sheet stays
 * open until the caller sets `visible` to false. The texts and the list of reasons can be
 * replaced, so the panel also serves questions other than cancelling an order.
 */
import { useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { transSafeBottomHeight } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import { FormBusyContext } from '@/components/form/FormBusyContext'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { minListHeight } from '@/components/overlays/scrollsAsWhole'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { OptionRow } from '@/components/select/OptionRow'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'

export interface CancelReason {
  /**
   * Identifies the reason within its list, so it must be unique there. It must not be empty, as an
   * empty key stands for "nothing selected", and the key `other` brings up the text field.
   */
  key: string
  /** The reason as shown to the member and sent to the back end. */
  value: string
}

/**
 * Shared by the default list, `select` and `confirm`. A list passed as `cancelReason` must use
 * this same key if it wants the text field.
 */
const other = 'other'
/**
 * A function, not a constant, so that `$t` runs when the form renders and not once when the module
 * loads, which would fix the texts to the language of that moment.
 */
const defaultReasons = () =>
  [
    ['1', 'priceExpensive'],
    ['2', 'insufficientBalance'],
    ['3', 'wrongWarehouseAddress'],
    ['4', 'wrongSpecification'],
    ['6', 'notNeeded'],
    [other, 'otherReason'],
  ].map(([key, name]): CancelReason => ({ key, value: $t(`orderCancel.${name}`) }))

export interface OrderCancelPanelProps {
  visible?: boolean
  popupTitle?: string
  /** Hints in a box above the reasons, with the title `tipsTitle`. */
  warmTips?: string[]
  tipsTitle?: string
  reasonTitle?: string
  /** Replaces the default reasons, which are for cancelling an order. */
  cancelReason?: CancelReason[]
  submitText?: string
  cancelText?: string
  /**
   * If false, the button row is moved down by the height of the bottom safe area through a
   * negative margin.
   */
  safeAreaCancelBottom?: boolean
  /** Whether the reason is being sent. */
  busy?: boolean
  /**
   * Called when the sheet asks to be closed and when the cancel button is pressed.
   */
  onClose?: () => void
  /** `text` is the member's own reason, entered for "other". The caller closes the panel. */
  onSubmit?: (reason: CancelReason, text: string) => void
}

/** Asks the member for a reason: one of a list, or their own words. */
export function OrderCancelPanel({ visible = false, ...form }: OrderCancelPanelProps) {
  const { popupTitle, reasonTitle, onClose } = form
  const sheet = useRef<PopupHandle>(null)

  // The sheet is controlled through its handle, so the prop has to be translated into calls. The
  // ref is already set here, because effects run after the sheet has been mounted. With `visible`
  // as the only dependency, new titles or a changed `busy` don't open or close it again.
  useEffect(() => {
    if (visible) sheet.current?.open()
    else sheet.current?.close()
  }, [visible])

  return (
    <TitledSheet
      ref={sheet}
      title={popupTitle}
      label={popupTitle || reasonTitle || $t('orderCancel.cancelReason')}
      height="50%"
      showCloseButton
      onRequestClose={onClose}
    >
      <ReasonForm {...form} />
    </TitledSheet>
  )
}

/** The form is unmounted with the sheet, so that the next order starts without a selected reason. */
function ReasonForm({
  warmTips = [],
  tipsTitle,
  reasonTitle,
  cancelReason,
  submitText,
  cancelText,
  safeAreaCancelBottom = true,
  busy = false,
  onClose,
  onSubmit,
}: Omit<OrderCancelPanelProps, 'visible'>) {
  // Used to scroll to the end when the content grows while the member is writing, as the text
  // field comes last and could otherwise appear below the visible part.
  const body = useRef<ScrollViewInstance>(null)
  const { bottom } = useSafeAreaInsets()
  // Empty means that no reason is selected, which also disables the submit button.
  const [selectedKey, setSelectedKey] = useState('')
  const [text, setText] = useState('')
  const [isWriting, setIsWriting] = useState(false)
  // Only a missing list falls back to the defaults; an empty array is kept and shows no options.
  const reasons = cancelReason ?? defaultReasons()

  // Pressing the selected reason again clears it: with '2' selected, '3' selects '3', and another
  // press on '3' gives ''. Choosing a listed reason hides the text field but leaves the typed text
  // in the state.
  const select = (key: string) => {
    setIsWriting(key === other)
    setSelectedKey(key === selectedKey ? '' : key)
  }
  // Passes the text on only for `other`, because it outlives a change of mind: after typing under
  // `other` and then selecting '3', the caller gets reason '3' with ''. Without a matching reason
  // nothing is submitted.
  const confirm = () => {
    const reason = reasons.find(({ key }) => key === selectedKey)
    if (reason) onSubmit?.(reason, selectedKey === other ? text : '')
  }

  // The buttons stand outside the scroll view, so they stay in place while a long list scrolls.
  // They are also outside `FormBusyContext`, which is why the submit button checks `busy` itself.
  return (
    <>
      <FormBusyContext value={busy}>
        <ScrollView
          ref={body}
          keyboardShouldPersistTaps="handled"
          style={styles.body}
          onContentSizeChange={() => isWriting && body.current?.scrollToEnd()}
        >
          {warmTips.length ? (
            <View style={styles.tips}>
              <Txt style={type.strong}>{tipsTitle || $t('orderCancel.warmTips')}</Txt>
              {warmTips.map((tip) => (
                <Txt key={tip} style={styles.tip}>
                  {tip}
                </Txt>
              ))}
            </View>
          ) : null}
          <Txt style={styles.heading}>{reasonTitle || $t('orderCancel.cancelReason')}</Txt>
          {reasons.map(({ key, value }) => (
            <OptionRow key={key} label={value} isSelected={key === selectedKey} onPress={() => select(key)} />
          ))}
          {isWriting ? (
            <TxtInput
              multiline
              value={text}
              onChangeText={setText}
              placeholder={$t('orderCancel.inputCancelReason')}
              textAlignVertical="top"
              style={styles.field}
            />
          ) : null}
        </ScrollView>
      </FormBusyContext>
      <View style={[styles.foot, !safeAreaCancelBottom && { marginBottom: -transSafeBottomHeight(bottom) }]}>
        <ButtonRow
          buttons={[
            { text: cancelText || $t('orderCancel.notCancel'), onPress: () => onClose?.() },
            {
              text: submitText || $t('orderCancel.confirmCancel'),
              onPress: confirm,
              isPrimary: true,
              disabled: busy || !selectedKey,
            },
          ]}
        />
      </View>
    </>
  )
}

/**
 * The field's fixed height is four lines of body text plus the padding above and below, so longer
 * text doesn't make it grow.
 */
const styles = StyleSheet.create({
  body: { flex: 1, ...minListHeight },
  tips: {
    gap: space.xs,
    marginHorizontal: space.l,
    marginBottom: space.m,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
  tip: { ...type.caption, color: colors.textSoft },
  heading: { ...type.caption, color: colors.textFaint, paddingHorizontal: space.l },
  field: {
    ...type.body,
    height: type.body.lineHeight * 4 + space.m * 2,
    margin: space.l,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  foot: { paddingTop: space.m, paddingHorizontal: space.l },
})
