export interface SearchRule {
  ignoresCase?: boolean
  /** Whether a search for nothing but spaces lists everything. */
  spacesFindAll?: boolean
  /** Whether the value of an option is searched, too. */
  values?: boolean
}

export const searchRules = {
  picker: {},
  optionSheet: { ignoresCase: true, spacesFindAll: true },
  tabs: { ignoresCase: true, spacesFindAll: true, values: true },
} satisfies Record<string, SearchRule>

interface OptionKeys {
  labelKey?: string
  valueKey?: string
}

/** Returns a field of an option as a string, or an empty string if the field is missing. */
export const textOf = (option: object, key: string) => String((option as Record<string, unknown>)[key] ?? '')

/** Returns the options that contain the text. */
export function filterOptions<Option extends object>(
  options: readonly Option[],
  text: string,
  rule: SearchRule,
  { labelKey = 'label', valueKey = 'value' }: OptionKeys = {},
): Option[] {
  const searched = rule.spacesFindAll ? text.trim() : text
  if (!searched) return [...options]
  const applyCase = (words: string) => (rule.ignoresCase ? words.toLowerCase() : words)
  const needle = applyCase(text)
  const fields = rule.values ? [labelKey, valueKey] : [labelKey]
  return options.filter((option) => fields.some((key) => applyCase(textOf(option, key)).includes(needle)))
}
