import { textOf } from './filterOptions'

/** What a picker holds chosen, in the order of choosing. The label goes along, for the closed field. */
export interface Choice {
  value: unknown
  label: string
}

/** Forms keep as text what lists hold as numbers. */
const same = (one: unknown, other: unknown) => String(one) === String(other)

/** A caller's value as choices; a value that no option has keeps its place without a label. */
export function choicesOf(
  value: unknown,
  options: readonly object[],
  labelKey: string,
  valueKey: string,
): Choice[] {
  const values: unknown[] = Array.isArray(value) ? value : [value]
  return values.map((one) => {
    const option = options.find((entry) => same(textOf(entry, valueKey), one))
    return { value: one, label: option ? textOf(option, labelKey) : '' }
  })
}

export const isChosen = (choices: Choice[], value: unknown) => choices.some((one) => same(one.value, value))

/** Takes a value out, or puts it at the end. */
export function toggleChoice(choices: Choice[], choice: Choice): Choice[] {
  const place = choices.findIndex((one) => same(one.value, choice.value))
  return place < 0 ? [...choices, choice] : choices.filter((_, index) => index !== place)
}

export const labelsOf = (choices: Choice[]) => choices.map(({ label }) => label)

/** One choice or several: the value and what is reported follow. */
export type Picking<Option, Value> =
  | { mutiple?: true; value?: Value[] | Value; onChange?: (values: Value[], option: Option) => void }
  | { mutiple: false; value?: Value; onChange?: (value: Value, option: Option) => void }
