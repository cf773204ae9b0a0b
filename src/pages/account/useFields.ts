import { useRef, useState } from 'react'
import type { TextInputInstance } from 'react-native'

/**
 * Returns props for text fields: Enter moves the focus to the next field of the form. In the field that gets `submit`,
 * Enter submits the form.
 */
export function useEnter<Name extends string>(order: Name[]) {
  const inputs = useRef<Partial<Record<Name, TextInputInstance | null>>>({})
  const focusNext = (name: Name) => {
    const following = order.slice(order.indexOf(name) + 1)
    following
      .map((next) => inputs.current[next])
      .find(Boolean)
      ?.focus()
  }
  return (name: Name, submit?: () => void) => ({
    ref: (input: TextInputInstance | null) => void (inputs.current[name] = input),
    returnKeyType: submit ? ('go' as const) : ('next' as const),
    submitBehavior: submit ? ('blurAndSubmit' as const) : ('submit' as const),
    onSubmitEditing: submit ?? (() => focusNext(name)),
  })
}

/**
 * State of a form, whose text fields are in the order of `empty`: `<EmailRow {...field('email')} />`. Pass `submit` to
 * the last field: `<PasswordRow {...field('password', submit)} />`.
 */
export function useFields<Values extends Record<string, string | undefined>>(empty: Values) {
  type Name = keyof Values & string
  const [typed, setTyped] = useState(empty)
  const enter = useEnter(Object.keys(empty) as Name[])
  return {
    typed,
    clear: () => setTyped(empty),
    field: (name: Name, submit?: () => void) => ({
      ...enter(name, submit),
      value: typed[name],
      onChangeText: (text: string) => setTyped((former) => ({ ...former, [name]: text })),
    }),
  }
}
