/*
 * Edits the amounts that affect the price of a shipment. The card keeps no state of its own:
 * values come from the form state, and each change goes back through the form controller, which
 * then supplies the next state. Typed amounts are stored on every keystroke but handled as
 * finished only when the field loses focus, while the tax choice updates the price at once. The
 * tax and insurance rows depend on the product ids in the state.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Tip } from '@/components/Tip'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'
import { useShopSettings } from '@/store/hooks'

import type { ConsolidationForm } from '../form/controller'
import type { FormState } from '../types'
import { FormCard, FormChoices, FormRow } from './FormCard'
import { useTranslations } from '@/components/useTranslations'

/**
 * Builds a placeholder from two translations: the name of the field is translated first, then
 * inserted into the sentence. The argument is a key without its "text." prefix, so "insuredAmount"
 * looks up "text.insuredAmount".
 */
const pleaseInput = (field: string) =>
  $t('common.formCheck.pleaseInput{field}', { field: $t(`text.${field}`) })

/** Cash on delivery, tax and insurance. */
export function AmountCard({ state, form }: { state: FormState; form: ConsolidationForm }) {
  // Without a taxProductId or compensationProductId, the matching row isn't shown. Hiding it
  // doesn't change the value held in formData.
  const { formData, taxProductId, compensationProductId, destinationCountry } = state
  const shopTexts = useShopSettings()
  const { currencyName, currencyCode } = destinationCountry
  // Only the name of the currency is translated; the code is shown as it is. The two are joined by
  // a slash, and an empty part is dropped together with the slash, so a currency with only a code
  // shows just that code.
  const translate = useTranslations([currencyName])
  return (
    <FormCard>
      <View style={styles.collection}>
        <Txt style={styles.labelText}>{$t('text.collectionPayment')}</Txt>
        <Txt style={type.caption}>{[translate(currencyName), currencyCode].filter(Boolean).join(' / ')}</Txt>
      </View>
      <TxtInput
        value={formData.collectionPrice}
        onChangeText={(collectionPrice) => form.edit({ collectionPrice })}
        onBlur={form.onAmountBlur}
        placeholder={pleaseInput('collectionPaymentAmount')}
        style={styles.collectionInput}
      />
      {shopTexts?.collectionPrice_Illustrate ? (
        <Tip text={shopTexts.collectionPrice_Illustrate} width="auto" />
      ) : null}
      {shopTexts?.collectionPriceTitleTipText ? (
        <Tip gray text={shopTexts.collectionPriceTitleTipText} width="auto" />
      ) : null}
      {taxProductId ? (
        <FormRow label={$t('text.taxIncluded')}>
          <FormChoices
            style={styles.choices}
            options={[
              { value: '1', text: $t('text.yes') },
              { value: '0', text: $t('text.no') },
            ]}
            value={formData.taxMode}
            onChange={(taxMode) => {
              // Has to come before the update, which would otherwise start while the form still
              // holds the old tax mode.
              form.edit({ taxMode })
              // A choice has no blur event to wait for, so the update is started here.
              form.onUpdateAmountDetail()
            }}
          />
        </FormRow>
      ) : null}
      {compensationProductId ? (
        <FormRow label={$t('text.insured')}>
          <TxtInput
            value={formData.compensationPrice}
            onChangeText={(compensationPrice) => form.edit({ compensationPrice })}
            onBlur={form.onAmountBlur}
            placeholder={pleaseInput('insuredAmount')}
            inputMode="decimal"
            style={styles.input}
          />
        </FormRow>
      ) : null}
    </FormCard>
  )
}

const styles = StyleSheet.create({
  collection: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.s,
  },
  collectionInput: {
    ...type.body,
    fontSize: tpx(13),
    minHeight: touchTarget,
    marginBottom: space.xs,
    paddingHorizontal: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  input: { ...type.body, fontSize: tpx(13), minHeight: touchTarget, textAlign: 'right' },
  choices: { justifyContent: 'flex-end' },
  labelText: { ...type.body, color: colors.textSoft },
})
