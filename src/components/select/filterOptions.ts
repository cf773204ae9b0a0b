export interface SearchRule {
  anyCase?: boolean
  /** Whether a search for spaces lists everything. Otherwise spaces are part of the searched text. */
  blanksFindAll?: boolean
  /** Whether the value of an option is searched, too. */
  values?: boolean
}

/** Search rules of each picker. */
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

/** Returns a field of an option as a string, empty if it is missing. */
export const textOf = (option: object, key: string) => String((option as Record<string, unknown>)[key] ?? '')

/** Returns the options that contain the text. */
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
