import { useState } from 'react'

import { textOf } from './filterOptions'
import { choicesOf } from './selection'

/**
 * Selected options of a picker: initially the caller's value, then the member's selection until the caller changes
 * value or options. Value and options are compared by content, as callers create new arrays on each render.
 */
export function useChoices(value: unknown, options: object[], labelKey: string, valueKey: string) {
  const content = JSON.stringify([
    value,
    options.map((option) => [textOf(option, valueKey), textOf(option, labelKey)]),
  ])
  const [lastContent, setLastContent] = useState(content)
  const [choices, setChoices] = useState(() => choicesOf(value, options, labelKey, valueKey))
  if (lastContent !== content) {
    setLastContent(content)
    setChoices(choicesOf(value, options, labelKey, valueKey))
  }
  return [choices, setChoices] as const
}
