export interface SearchRule {
  anyCase?: boolean
  /** Nothing but blanks lists everything; otherwise blanks count as they were typed. */
  blanksFindAll?: boolean
  /** An option is also found by its value. */
  values?: boolean
}

/** How each chooser searches. */
export const searchRules = {
  dialog: { anyCase: true },
  picker: {},
  optionSheet: { anyCase: true, blanksFindAll: true },
  tabs: { anyCase: true, blanksFindAll: true, values: true },
} satisfies Record<string, SearchRule>

interface OptionKeys {
  labelKey?: string
  valueKey?: string
}

/** An option's field as text; empty where it has none. */
export const textOf = (option: object, key: string) => String((option as Record<string, unknown>)[key] ?? '')

/** The options that hold the text, in their order. */
export function filterOptions<Option extends object>(
  options: readonly Option[],
  text: string,
  rule: SearchRule,
  { labelKey = 'label', valueKey = 'value' }: OptionKeys = {},
): Option[] {
  const asked = rule.blanksFindAll ? text.trim() : text
  if (!asked) return [...options]
  const inCase = (words: string) => (rule.anyCase ? words.toLowerCase() : words)
  const wanted = inCase(text)
  const fields = rule.values ? [labelKey, valueKey] : [labelKey]
  return options.filter((option) => fields.some((key) => inCase(textOf(option, key)).includes(wanted)))
}
