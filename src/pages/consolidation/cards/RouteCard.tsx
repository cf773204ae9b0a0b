/*
 * Draws the pickers from one table of rows, with a description of the chosen carrier below them.
 * The card keeps no form state of its own: options and values come from state, and a choice goes
 * back through a handler of form, so what is shown next depends on the state passed in afterwards.
 * One translate function serves the picker texts, the picker filter and the description.
 */
import { StyleSheet, View } from 'react-native'

import { Chevron } from '@/components/Chevron'
import { SelectPicker } from '@/components/select/SelectPicker'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'

import type { ConsolidationForm } from '../form/controller'
import type { FormState, RouteOption } from '../types'
import { FormCard, FormRow } from './FormCard'
import { useTranslations } from '@/components/useTranslations'

/** Pickers for cargo type, freight type and carrier. The options of each depend on the selections above it. */
export function RouteCard({ state, form }: { state: FormState; form: ConsolidationForm }) {
  const { formData, selectedCarrier, isLoading } = state
  // Gathers the labels of the three option lists and the description of the carrier in one call.
  // No carrier may be selected yet, so the last entry can be undefined.
  const translate = useTranslations([
    ...[...state.cargoTypes, ...state.freightTypes, ...state.carriers].map(({ label }) => label),
    selectedCarrier?.userDef2,
  ])
  // The name of a row is both its React key and the last part of its label key, so "carrier" reads
  // consolidationStep1.carrier, although its value comes from formData.carrierCode. The handlers
  // are passed on detached from form, so they have to work without this.
  const rows = [
    {
      name: 'cargoType',
      placeholder: 'pleaseSelectCargoType',
      options: state.cargoTypes,
      value: formData.cargoType,
      onChange: form.onCargoTypePickerChange,
    },
    {
      name: 'freightType',
      placeholder: 'pleaseSelectFreightType',
      options: state.freightTypes,
      value: formData.freightType,
      onChange: form.onFreightTypePickerChange,
    },
    {
      name: 'carrier',
      placeholder: 'pleaseSelectCarrier',
      options: state.carriers,
      value: formData.carrierCode,
      onChange: form.onCarrierCodePickerChange,
    },
  ]
  return (
    <FormCard>
      {rows.map(({ name, placeholder, options, value, onChange }) => (
        <FormRow key={name} label={$t(`consolidationStep1.${name}`)}>
          <SelectPicker<RouteOption>
            options={options}
            value={value}
            onChange={onChange}
            // Disabled while the options of the picker are loading.
            disabled={isLoading && !value}
            showSearch
            placeholder={$t(isLoading ? 'messages.loading' : `consolidationStep1.${placeholder}`)}
            textShowRender={translate}
            textShowFilter={translate}
            textBoxStyle={() => styles.box}
            textDomStyle={() => styles.text}
          />
          <View style={styles.arrow}>
            <Chevron size={16} />
          </View>
        </FormRow>
      ))}
      {selectedCarrier?.userDef2 ? (
        <Txt style={styles.description}>{translate(selectedCarrier.userDef2)}</Txt>
      ) : null}
    </FormCard>
  )
}

const styles = StyleSheet.create({
  box: { borderWidth: 0, paddingHorizontal: 0, paddingRight: space.xl, backgroundColor: 'transparent' },
  text: { textAlign: 'right' },
  arrow: {
    position: 'absolute',
    right: 0,
    top: 0,
    bottom: 0,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  description: {
    ...type.caption,
    marginBottom: space.s,
    padding: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
})
