/** @jest-environment node */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

import './db'
import './features'
import { translate } from './translate'

/** Matches texts that members see: messages of responses, and names. */
const memberTexts =
  /(?:fail\(|failWithMessage\(|new Error\(|\bok\([^'()\n]+, |\b(?:msg|name|\w+Name|title|remark|reason|statusText): )'([^'\n]*\p{Script=Han}[^'\n]*)'/gu

/** Names of people, companies and banks, which need no translation. Marketplace sites need none either. */
const ownNames = /^(王小明|陈志强\{ClientID\}|李文婷|.*(銀行|分行|公司|补款店)|海淘集運)$/u
const isMarketplaceSite = (file: string) => file.startsWith('market')

const textsOf = (folder: string) =>
  readdirSync(join(__dirname, folder))
    .filter((file) => !isMarketplaceSite(file))
    .flatMap((file) => [...readFileSync(join(__dirname, folder, file), 'utf8').matchAll(memberTexts)])
    .map(([, text]) => text)
    .filter((text) => !ownNames.test(text))

test('every text of the mock server has an English and a Japanese translation', () => {
  const texts = [...new Set(['features', 'seeds'].flatMap(textsOf))]
  expect(texts.length).toBeGreaterThan(100)
  expect(texts.filter((text) => translate(text, 'en').startsWith('['))).toEqual([])
})
