/*
 * Compares the JSON text tables in this folder with the English one, so that no language lacks a
 * key or placeholder. The tables are read and parsed once while the module loads, and `textsOf`
 * flattens each into pairs of path and text. The tests then work on these flat lists. They also
 * run the payment return page's script in a sandbox and look for characters of the wrong Chinese
 * script.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { runInNewContext } from 'node:vm'

import { languages } from '../languages'

type Table = { [name: string]: string | Table }

const tables = readdirSync(__dirname)
  .filter((file) => file.endsWith('.json'))
  .map((file): [language: string, table: Table] => [
    file.replace('.json', ''),
    JSON.parse(readFileSync(join(__dirname, file), 'utf8')),
  ])
/**
 * The `!` holds only while a table with this name exists. Otherwise the `[1]` throws while the
 * module loads, before a test runs.
 */
const tableOf = (language: string) => tables.find(([name]) => name === language)![1]

// The names are joined by a line break, since some of them hold a dot themselves.
function textsOf(table: Table, path = ''): [string, string][] {
  // `{ goods: { toYourAddress: 'x' } }` becomes `[['goods\ntoYourAddress', 'x']]`.
  return Object.entries(table).flatMap(([name, value]): [string, string][] =>
    typeof value === 'string' ? [[path + name, value]] : textsOf(value, `${path}${name}\n`),
  )
}

/**
 * Order and repetition don't count: `{b} {a} {b}` and `{a} {b}` both give `['{a}', '{b}']`.
 * Without placeholders, `match` returns null, which makes an empty set.
 */
const placeholdersOf = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort()

const english = new Map(textsOf(tableOf('en')))

// English has no word for this part of the shipping line.
const blankTexts = ['goods\ntoYourAddress']

test('members can select each language that has texts', () =>
  expect(Object.keys(languages).sort()).toEqual(tables.map(([language]) => language).sort()))

describe.each(tables)('the texts in %s', (language, table) => {
  const texts = textsOf(table)

  it('have the keys of the English ones', () => {
    expect(texts.map(([key]) => key).sort()).toEqual([...english.keys()].sort())
  })

  it('have the placeholders of the English ones', () => {
    // A key that English lacks is compared with an empty text, so it is listed here only if its
    // text has placeholders.
    const differing = texts.filter(
      ([key, text]) => placeholdersOf(text).join() !== placeholdersOf(english.get(key) ?? '').join(),
    )
    expect(differing).toEqual([])
  })

  it('include those of the page that payment providers return to', () => {
    const element = () => ({ appendChild: (child: object) => child })
    const document = {
      documentElement: { lang: '' },
      body: { dataset: { outcome: 'done' } },
      createElement: element,
      querySelector: element,
    }
    const script = readFileSync(join(__dirname, '../../../public/static/html/payReturn.js'), 'utf8')
    // The script sees only these globals besides the language's built-ins. The table's file name
    // serves as the browser language, and the script must copy it to `lang`.
    runInNewContext(script, { document, navigator: { language }, location: { search: '' }, URLSearchParams })
    expect(document.documentElement.lang).toBe(language)
  })
})

it('leaves no text empty', () => {
  const empty = tables.flatMap(([, table]) => textsOf(table).filter(([, text]) => !text.trim()))
  // The list spans all tables, so the blank key may occur in just one of them. A second table that
  // leaves it blank would add it twice and fail.
  expect(empty.map(([key]) => key)).toEqual(blankTexts)
})

it.each([
  ['simplified', tableOf('zh-CN'), /[國這個為時會請貨單買賣費選擇訂運號碼錄]/],
  ['traditional', tableOf('zh-TW'), /[国这个为时会请货单买卖费选择订运号码录]/],
])('writes the %s Chinese texts in their own script', (_, table, otherScript) => {
  // The patterns have no `g` flag, so `test` keeps no position from one text to the next.
  expect(textsOf(table).filter(([, text]) => otherScript.test(text))).toEqual([])
})
