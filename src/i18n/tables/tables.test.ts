import en from './en.json'
import ja from './ja.json'
import zhCN from './zh-CN.json'
import zhTW from './zh-TW.json'

type Table = { [name: string]: string | Table }

// The names are joined by a line break, since some of them hold a dot themselves.
function textsOf(table: Table, path = ''): [string, string][] {
  return Object.entries(table).flatMap(([name, value]): [string, string][] =>
    typeof value === 'string' ? [[path + name, value]] : textsOf(value, `${path}${name}\n`),
  )
}

const placeholdersOf = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort()

const english = new Map(textsOf(en))

// English has no word for this part of the shipping line.
const blankTexts = ['goods\ntoYourAddress']

describe.each<[string, Table]>([
  ['zh-CN', zhCN],
  ['zh-TW', zhTW],
  ['ja', ja],
])('the texts in %s', (_, table) => {
  const texts = textsOf(table)

  it('have the keys of the English ones', () => {
    expect(texts.map(([key]) => key).sort()).toEqual([...english.keys()].sort())
  })

  it('have the placeholders of the English ones', () => {
    const differing = texts.filter(
      ([key, text]) => placeholdersOf(text).join() !== placeholdersOf(english.get(key) ?? '').join(),
    )
    expect(differing).toEqual([])
  })
})

it('leaves no text empty', () => {
  const empty = [en, zhCN, zhTW, ja].flatMap((table) => textsOf(table).filter(([, text]) => !text.trim()))
  expect(empty.map(([key]) => key)).toEqual(blankTexts)
})

it.each<[string, Table, RegExp]>([
  ['simplified', zhCN, /[國這個為時會請貨單買賣費選擇訂運號碼錄]/],
  ['traditional', zhTW, /[国这个为时会请货单买卖费选择订运号码录]/],
])('writes the %s Chinese texts in their own script', (_, table, otherScript) => {
  expect(textsOf(table).filter(([, text]) => otherScript.test(text))).toEqual([])
})
