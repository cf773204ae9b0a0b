import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

import i18next from 'i18next'

import en from './i18n/tables/en.json'

const files = readdirSync(__dirname, { recursive: true, encoding: 'utf8' })

test('every text that the code names is in the tables', async () => {
  await i18next.init({
    lng: 'en',
    resources: { en: { translation: en } },
    nsSeparator: false,
    showSupportNotice: false,
  })
  const missing = files
    .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.'))
    .flatMap((file) => {
      const code = readFileSync(join(__dirname, file), 'utf8')
      const asked = [...code.matchAll(/\$t\(([^(),]*)/g)].flatMap(
        ([, argument]) => argument.match(/'[\w-]+\.[^']+'/g) ?? [],
      )
      return asked.filter((key) => !i18next.exists(key.slice(1, -1))).map((key) => `${file}: ${key}`)
    })
  expect(missing).toEqual([])
})

test('files differ in more than the case of their letters, since some disks do not tell it apart', () => {
  // "Name.web.ts" stands in the place of "Name.ts".
  const names = new Set(files.map((file) => file.replace(/(\.(web|native|ios|android|test))*\.\w+$/, '')))
  const seen = new Map<string, string>()
  const alike: string[][] = []
  for (const name of names) {
    const other = seen.get(name.toLowerCase())
    if (other) alike.push([other, name])
    seen.set(name.toLowerCase(), name)
  }
  expect(alike).toEqual([])
})
