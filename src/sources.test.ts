import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

import i18next from 'i18next'

import { stackRoutes } from './app/stackRoutes'
import en from './i18n/tables/en.json'

const files = readdirSync(__dirname, { recursive: true, encoding: 'utf8' })
const sources = files
  .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.'))
  .map((file) => ({ file, code: readFileSync(join(__dirname, file), 'utf8') }))

test('all translation keys in the code exist', async () => {
  await i18next.init({
    lng: 'en',
    resources: { en: { translation: en } },
    nsSeparator: false,
    showSupportNotice: false,
  })
  const missing = sources.flatMap(({ file, code }) => {
    const translatedKeys = [...code.matchAll(/\$t\(([^(),]*)/g)].flatMap(
      ([, argument]) => argument.match(/'[\w-]+\.[^']+'/g) ?? [],
    )
    // Translation keys are also passed to other functions: `showError(reply, 'feedback.sendFailed')`.
    const passedKeys = (code.match(/'\w+\.[^',\n]+'/g) ?? []).filter(
      (key) => key.slice(1).split('.')[0] in en,
    )
    return [...translatedKeys, ...passedKeys]
      .filter((key) => !i18next.exists(key.slice(1, -1)))
      .map((key) => `${file}: ${key}`)
  })
  expect(missing).toEqual([])
})

test('all screens that are opened by `StackActions` exist', () => {
  const names = new Set<string>(stackRoutes.map(({ name }) => name))
  const missing = sources.flatMap(({ file, code }) =>
    [...code.matchAll(/StackActions\.\w+\('(\w+)'/g)]
      .filter(([, name]) => !names.has(name))
      .map(([, name]) => `${file}: ${name}`),
  )
  expect(missing).toEqual([])
})

test('no two files differ only in upper and lower case, since some file systems ignore it', () => {
  // "Name.web.ts" replaces "Name.ts" on the web.
  const names = new Set(files.map((file) => file.replace(/(\.(web|native|ios|android|test))*\.\w+$/, '')))
  const seen = new Map<string, string>()
  const duplicates: string[][] = []
  for (const name of names) {
    const other = seen.get(name.toLowerCase())
    if (other) duplicates.push([other, name])
    seen.set(name.toLowerCase(), name)
  }
  expect(duplicates).toEqual([])
})
