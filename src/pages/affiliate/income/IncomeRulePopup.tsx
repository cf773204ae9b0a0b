/*
 * Shows the rules and terms of affiliate income as scrolling text in a sheet of fixed height. It
 * holds no state: the owner opens it through the ref, which goes straight to the sheet.
 */
import type { Ref } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

/**
 * The position in each list gives the printed number, "(1)" for rules and "1." for terms.
 * Inserting a key renumbers those after it, which matters if a translation refers to a number.
 */
const rules = ['incomeRule1', 'incomeRule2', 'incomeRule3', 'incomeRule4']
const terms = ['cumulativeIncome', 'invalidOrders', 'estimatedCommissionReduction']
const text = (key: string) => $t(`incomeIndex.${key}`)

/**
 * The ref is an ordinary prop here, without `forwardRef`. `onClose` reports a close request from
 * the sheet and may be left out.
 */
export const IncomeRulePopup = ({ ref, onClose }: { ref?: Ref<PopupHandle>; onClose?: () => void }) => (
  <TitledSheet
    ref={ref}
    title={text('incomeRules')}
    height={tpx(600)}
    showCloseButton
    onRequestClose={onClose}
  >
    <ScrollView contentContainerStyle={styles.content}>
      <Txt style={styles.text}>{text('incomeDescription')}</Txt>
      <Txt role="heading" style={type.subtitle}>
        {text('aboutIncome')}
      </Txt>
      {rules.map((key, index) => (
        <Txt key={key} style={styles.text}>{`(${index + 1}) ${text(key)}`}</Txt>
      ))}
      <Txt role="heading" style={type.subtitle}>
        {text('terminology')}
      </Txt>
      {terms.map((key, index) => (
        <Txt key={key} style={styles.text}>{`${index + 1}.${text(key)}`}</Txt>
      ))}
      <Txt style={styles.text}>{text('contactCustomerService')}</Txt>
    </ScrollView>
  </TitledSheet>
)

const styles = StyleSheet.create({
  content: { gap: space.m, paddingHorizontal: space.l, paddingBottom: space.xl },
  text: { ...type.body, color: colors.textSoft },
})
