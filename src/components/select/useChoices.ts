import { useState } from 'react'

import { textOf } from './filterOptions'
import { choicesOf } from './selection'

/**
 * What a picker shows as chosen: the caller's value, and between its changes the member's own choices. Callers
 * build their lists anew at every draw, so it is the content that counts.
 */
export function useChoices(value: unknown, options: object[], labelKey: string, valueKey: string) {
  const content = JSON.stringify([
    value,
    options.map((option) => [textOf(option, valueKey), textOf(option, labelKey)]),
  ])
  const [seed, setSeed] = useState(content)
  const [choices, setChoices] = useState(() => choicesOf(value, options, labelKey, valueKey))
  if (seed !== content) {
    setSeed(content)
    setChoices(choicesOf(value, options, labelKey, valueKey))
  }
  return [choices, setChoices] as const
}
