/*
 * Collects the details of a member who registers with a phone number. The values and the option
 * lists live in a `form` object outside React's state; the component subscribes to it and renders
 * its snapshot, while the inputs write back through its setters. The lists are loaded on mount.
 * `submit` validates first and either shows the problem or hands the finished request data to the
 * parent, which does the registering.
 */
import { useEffect, useState, useSyncExternalStore } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { PrimaryButton } from '@/components/PrimaryButton'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { codeField } from '@/components/TxtInput'
import { getShopId } from '@/config/site'
import { $t, currentLanguage } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { MemberRegistParam } from '@/services/mainApi/types'
import { getStore } from '@/store/store'
import { backendText } from '@/utils/localeText'

import { GetMessageBtn } from '../GetMessageBtn'
import { EmailRow, FormRow, InputRow, PasswordRow } from '../InputRow'
import { OptionPicker } from './OptionPicker'
import { showValidationError } from '../formAlerts'
import { createRegistration, type RegistrationValues } from './registration'
import { ToLogin } from '../signIn/ToLogin'
import { useEnter } from '../useFields'

interface RegFormProps {
  /** Called with the request data once the form is valid. */
  onRegAttempt: (param: MemberRegistParam) => void
  isLoading?: boolean
  onToggleLoginType: (type: 'login' | 'reg') => void
}

/** Form to register with a phone number. */
export function RegForm({ onRegAttempt, isLoading = false, onToggleLoginType }: RegFormProps) {
  // The function makes one `form` for each mount. The shop's data and the language are those of
  // the first render; passing them again on each render would make a new form and lose what was
  // typed.
  const [form] = useState(() => createRegistration(getStore().app.shopInfor, currentLanguage(), mainApi))
  // The methods are passed without their object, so they mustn't rely on `this`. `get` has to
  // return the same snapshot until something changes, or React would keep rendering.
  const { values, dialCode, destinations, sources } = useSyncExternalStore(form.subscribe, form.get, form.get)
  // `form` stays the same for the life of the component, so the lists load on mount only. Their
  // results arrive through the snapshot as `destinations` and `sources`.
  useEffect(() => {
    form.loadDestinations()
    // The same flag decides whether the source row is rendered, so a shop without that field
    // doesn't request its options.
    if (form.hasSourceField) form.loadSources()
  }, [form])

  // `Object.keys` is typed as plain strings. The cast holds as long as `values` has no keys beyond
  // those of `RegistrationValues`.
  const enter = useEnter(Object.keys(values) as (keyof RegistrationValues)[])
  // Builds the props that tie a text row to one value: `field('email')` shows `values.email` and
  // writes `{ email: text }` to the form. Props placed after the spread win, which is how the
  // phone row replaces `onChangeText` with `form.setPhoneNo`.
  const field = (name: keyof RegistrationValues, onEnter?: () => void) => ({
    ...enter(name, onEnter),
    value: values[name],
    onChangeText: (text: string) => form.set({ [name]: text }),
  })
  // `form.param()` is called only when `validate` finds no problem.
  const submit = () => {
    const problem = form.validate()
    if (problem) showValidationError(problem)
    else onRegAttempt(form.param())
  }

  // The dialling code sits in a narrow box, so a label such as "(+86) China" is broken after the
  // bracket into two lines. Without a selected label the box shows the bare code, as "(+86)". The
  // email row comes last and gets `submit` as its Enter action.
  return (
    <View style={styles.form}>
      <InputRow
        icon="person"
        name="text.account"
        maxLength={30}
        autoComplete="username"
        textContentType="username"
        {...field('username')}
      />
      <PasswordRow autoComplete="new-password" textContentType="newPassword" {...field('password')} />
      <InputRow
        icon="phone"
        name="text.phoneNumber"
        keyboardType="phone-pad"
        digits={20}
        autoComplete="tel-national"
        textContentType="telephoneNumber"
        before={
          <OptionPicker
            title={$t('text.phoneNumber')}
            options={form.dialCodes}
            status="loaded"
            value={dialCode}
            onChange={form.selectDialCode}
          >
            {(label) => <Txt style={styles.dialCode}>{label?.replace(') ', ')\n') ?? `(+${dialCode})`}</Txt>}
          </OptionPicker>
        }
        {...field('phoneNo')}
        onChangeText={form.setPhoneNo}
      />
      {form.needsSmsCode ? (
        <InputRow
          icon="msgcode"
          name="text.smsCode"
          {...codeField}
          after={
            <GetMessageBtn
              phoneNo={form.fullPhoneNo()}
              onCheckPhoneReal={() => form.checkPhoneReal(getShopId())}
            />
          }
          {...field('smsCode')}
        />
      ) : null}
      <ChoiceRow
        icon="countryaddr"
        name="text.destination"
        {...destinations}
        retry={form.loadDestinations}
        value={values.defaultCountryCode}
        onChange={(option) => form.set({ defaultCountryCode: option.value })}
      />
      {form.hasSourceField ? (
        <ChoiceRow
          icon="source"
          name="text.source"
          {...sources}
          retry={form.loadSources}
          value={values.sourceCode}
          onChange={(option) => form.set({ sourceCode: option.value })}
        />
      ) : null}
      <EmailRow {...field('email', submit)} />
      <PrimaryButton
        text={$t('actions.register')}
        busyText={$t('messages.loading')}
        busy={isLoading}
        onPress={submit}
      />
      <ToLogin prefix="？" onPress={() => onToggleLoginType('login')} />
    </View>
  )
}

type PickerProps = React.ComponentProps<typeof OptionPicker>

/**
 * Row for a choice from a loaded list. `name` is a translation key that gives both the title of
 * the list and the prompt shown while nothing is chosen. The remaining props go to the picker
 * after `translate`, so a caller could replace the translation, while the type keeps `title` and
 * `children` out of reach.
 */
function ChoiceRow({
  icon,
  name,
  ...picker
}: Omit<PickerProps, 'title' | 'children'> & { icon: string; name: string }) {
  const field = $t(name)
  return (
    <FormRow icon={icon}>
      <OptionPicker fill title={field} translate={backendText} {...picker}>
        {(chosen) => (
          <Txt numberOfLines={1} style={[styles.choice, !chosen && styles.noChoice]}>
            {chosen ?? $t('common.formCheck.pleaseSelect{field}', { field })}
          </Txt>
        )}
      </OptionPicker>
    </FormRow>
  )
}

const styles = StyleSheet.create({
  form: { gap: space.m },
  dialCode: { maxWidth: tpx(84), fontSize: tpx(11), lineHeight: tpx(14) },
  choice: { ...type.body, flex: 1 },
  noChoice: { color: colors.placeholder },
})
