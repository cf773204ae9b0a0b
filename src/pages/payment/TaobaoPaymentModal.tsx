/*
 * Shows a panel with the billing weight, the order number, a way to copy the shop link and the
 * numbered steps to follow. It holds no state: the parent decides through `visible` whether it is
 * shown, and each press goes straight to a callback. The payment sheet and the page for existing
 * orders both render it and connect it to the `taobao` actions of their payment store. The panel
 * therefore disappears only when the parent passes `visible` as false.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import { ButtonRow } from '@/components/ButtonRow'
import { CenterPanel } from '@/components/overlays/CenterPanel'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'

export interface TaobaoPaymentModalProps {
  visible: boolean
  /**
   * Both parents pass an empty string while the order has no number. The number sits in a
   * read-only input that selects its text on focus, so it can also be copied by hand.
   */
  deliveryOrderCode: string
  /** In kilograms. */
  billingWeight: string
  /**
   * Gets no argument, so the parent has to know itself which number to copy.
   */
  onCopyOrderCode: () => void
  onCopyShopLink: () => void
  /**
   * Called by the primary button. The panel stays open afterwards unless the parent hides it.
   */
  onConfirm: () => void
  /**
   * Called both by the cancel button and when `CenterPanel` asks to close, so it can't tell the
   * two apart.
   */
  onClose: () => void
}

/** Explains how to pay in the shop's Taobao store, where members enter the number of the shipping order as a remark. */
export function TaobaoPaymentModal({
  visible,
  deliveryOrderCode,
  billingWeight,
  onCopyOrderCode,
  onCopyShopLink,
  onConfirm,
  onClose,
}: TaobaoPaymentModalProps) {
  // Serves as the label of the panel and as its visible heading, so the two stay the same.
  const title = $t('messages.taobaoOrderSuccessfullyLocked')
  // Keys below `messages.`, in the order in which the member follows them: index 0 is shown as
  // "1.". They are also the React keys, so each may occur only once.
  const steps = ['copyOrderCodeFirst', 'clickConfirmOrCopyLinkToShop', 'pasteOrderCodeToTaobaoRemark']
  return (
    <CenterPanel visible={visible} label={title} onRequestClose={onClose}>
      <ScrollView contentContainerStyle={styles.content}>
        <Txt role="heading" style={styles.title}>
          {title}
        </Txt>
        <View>
          <Txt style={styles.label}>{`${$t('text.feeWeight')}:`}</Txt>
          <Txt style={type.strong}>{`${billingWeight} KG`}</Txt>
        </View>
        <View>
          <Txt style={styles.label}>{$t('text.deliveryOrderCode')}</Txt>
          <View style={styles.codeRow}>
            <TxtInput
              value={deliveryOrderCode}
              readOnly
              selectTextOnFocus
              label={$t('text.deliveryOrderCode')}
              style={styles.code}
            />
            <Press onPress={onCopyOrderCode} style={styles.copy}>
              <Txt style={styles.copyText}>{$t('actions.copy')}</Txt>
            </Press>
          </View>
        </View>
        <Press onPress={onCopyShopLink} style={styles.link}>
          <Txt style={styles.linkText}>{`>> ${$t('actions.copyTaobaoShopLink')}`}</Txt>
        </Press>
        <View style={styles.hints}>
          <Txt style={type.strong}>{`${$t('text.prompt')}:`}</Txt>
          {steps.map((step, index) => (
            <Txt key={step} style={styles.hint}>{`${index + 1}. ${$t(`messages.${step}`)}`}</Txt>
          ))}
        </View>
      </ScrollView>
      <ButtonRow
        buttons={[
          { text: $t('actions.cancel'), onPress: onClose },
          { text: $t('actions.confirmJump'), isPrimary: true, onPress: onConfirm },
        ]}
      />
    </CenterPanel>
  )
}

/**
 * `minWidth: 0` on the input lets it shrink next to the copy button. In a browser it would
 * otherwise keep its default width and could push the button out of a narrow panel.
 */
const styles = StyleSheet.create({
  content: { gap: space.m },
  title: { ...type.subtitle, color: colors.accent, textAlign: 'center' },
  label: { ...type.caption, color: colors.textSoft },
  codeRow: { flexDirection: 'row', gap: space.s },
  code: {
    ...type.body,
    flex: 1,
    minWidth: 0,
    minHeight: touchTarget,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  copy: {
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.accentSoft,
  },
  copyText: { ...type.strong, color: colors.accent },
  link: { minHeight: touchTarget, justifyContent: 'center' },
  linkText: { ...type.body, color: colors.accent },
  hints: { gap: space.xs, padding: space.m, borderRadius: radius.m, backgroundColor: colors.page },
  hint: { ...type.caption, color: colors.textSoft },
})
