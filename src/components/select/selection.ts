import { textOf } from './filterOptions'

/** A selected option. The label is shown in the closed field. */
export interface Choice {
  value: unknown
  label: string
}

/** Compares values as strings: lists contain numbers that forms store as text. */
const isSameValue = (one: unknown, other: unknown) => String(one) === String(other)

/** Converts the caller's value to choices. A value without an option gets an empty label. */
export function choicesOf(
  value: unknown,
  options: readonly object[],
  labelKey: string,
  valueKey: string,
): Choice[] {
  const values: unknown[] = Array.isArray(value) ? value : [value]
  return values.map((one) => {
    const option = options.find((entry) => isSameValue(textOf(entry, valueKey), one))
    return { value: one, label: option ? textOf(option, labelKey) : '' }
  })
}

export const isChosen = (choices: Choice[], value: unknown) =>
  choices.some((one) => isSameValue(one.value, value))

/** Removes the option if it is selected, otherwise adds it at the end. */
export function toggleChoice(choices: Choice[], choice: Choice): Choice[] {
  const position = choices.findIndex((one) => isSameValue(one.value, choice.value))
  return position < 0 ? [...choices, choice] : choices.filter((_, index) => index !== position)
}

export const labelsOf = (choices: Choice[]) => choices.map(({ label }) => label)

/** Props of a picker for several options or for one. */
export type Picking<Option, Value> =
  | { mutiple?: true; value?: Value[] | Value; onChange?: (values: Value[], option: Option) => void }
  | { mutiple: false; value?: Value; onChange?: (value: Value, option: Option) => void }
