import { chineseScriptPairs } from './chineseScriptPairs'

// Load this file with `import()` where possible: its large table is only needed for traditional Chinese.

const characters = chineseScriptPairs.replace(/\s/g, '')
const column = (start: 0 | 1) => {
  let text = ''
  for (let index = start; index < characters.length; index += 2) text += characters[index]
  return text
}
const simplifiedColumn = column(0)
const traditionalColumn = column(1)

function firstPartners(from: string, to: string) {
  const partners = new Map<string, string>()
  for (let index = 0; index < from.length; index++) {
    if (!partners.has(from[index])) partners.set(from[index], to[index])
  }
  return partners
}
const toTraditional = firstPartners(simplifiedColumn, traditionalColumn)
const toSimplified = firstPartners(traditionalColumn, simplifiedColumn)

// The range of all characters in the table: other parts of a response are skipped quickly.
const convert = (text: string | null | undefined, partners: Map<string, string>) =>
  text ? text.replace(/[\u3400-\u9fff]/g, (character) => partners.get(character) ?? character) : ''

/** Converts to traditional characters one by one. The length stays the same, and JSON stays valid. */
export const traditionalized = (text: string | null | undefined) => convert(text, toTraditional)
export const simplified = (text: string | null | undefined) => convert(text, toSimplified)

export const charPYStr = () => simplifiedColumn
export const ftPYStr = () => traditionalColumn
