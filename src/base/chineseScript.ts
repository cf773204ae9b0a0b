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

function createCharacterMap(from: string, to: string) {
  const characterMap = new Map<string, string>()
  for (let index = 0; index < from.length; index++) {
    if (!characterMap.has(from[index])) characterMap.set(from[index], to[index])
  }
  return characterMap
}
const toTraditional = createCharacterMap(simplifiedColumn, traditionalColumn)
const toSimplified = createCharacterMap(traditionalColumn, simplifiedColumn)

/** A text of a back end, which may also write a number. */
type BackendText = string | number | null | undefined

// The range covers all characters of the table, so that the other parts of a response are skipped quickly.
const convert = (text: BackendText, characterMap: Map<string, string>) =>
  text
    ? String(text).replace(/[\u3400-\u9fff]/g, (character) => characterMap.get(character) ?? character)
    : ''

/** Converts a text to traditional characters, one by one: its length stays the same, and JSON stays valid. */
export const traditionalized = (text: BackendText) => convert(text, toTraditional)
export const simplified = (text: BackendText) => convert(text, toSimplified)

export const charPYStr = () => simplifiedColumn
export const ftPYStr = () => traditionalColumn
