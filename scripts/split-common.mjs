// The bundler puts every module that two screens share into one file, which the page loads before anything shows.
// That file would grow with each screen. After the build this takes it apart: the first page keeps what it needs,
// the rest comes with the first screen that needs it.
import crypto from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'

const module = /\},(\d+),(\[[^\]]*\]|\{[^{}]*(?:\{[^{}]*\})?[^{}]*\})\);\s*$/

/** A bundle's modules by id, each with its text and what it requires at once, and the lines around them. */
function readBundle(text) {
  const parts = text.split(/^(?=__d\(|__r\()/m)
  const modules = new Map()
  const others = []
  for (const part of parts) {
    const found = part.startsWith('__d(') && module.exec(part)
    if (!found) {
      others.push(part)
      continue
    }
    const { paths = {}, ...requires } = JSON.parse(found[2])
    const later = new Set(Object.keys(paths).map(Number))
    modules.set(Number(found[1]), {
      text: part,
      requires: Object.values(requires).filter((id) => !later.has(id)),
    })
  }
  return { modules, others }
}

const nameOf = (file) => file.replace(/-[0-9a-f]{32}\.js$/, '')

export function splitCommon(dist, sourceFolder) {
  const folder = path.join(dist, '_expo/static/js/web')
  const files = fs.readdirSync(folder).filter((file) => file.endsWith('.js'))
  const find = (name) => files.find((file) => nameOf(file) === name)
  const commonFile = find('__common')
  const [runtimeFile, entryFile, appFile] = [find('__expo-metro-runtime'), find('index'), find('App')]
  if (!commonFile || !runtimeFile || !entryFile || !appFile)
    throw new Error('the page was not built as expected')

  const bundles = new Map(
    files.map((file) => [file, readBundle(fs.readFileSync(path.join(folder, file), 'utf8'))]),
  )
  const common = bundles.get(commonFile).modules
  const all = new Map([...bundles.values()].flatMap((bundle) => [...bundle.modules]))

  const neededBy = (ids) => {
    const seen = new Set()
    const open = [...ids]
    while (open.length) {
      const id = open.pop()
      if (seen.has(id)) continue
      seen.add(id)
      open.push(...(all.get(id)?.requires ?? []))
    }
    return seen
  }

  const first = neededBy([entryFile, appFile].flatMap((file) => [...bundles.get(file).modules.keys()]))
  const later = new Set([...common.keys()].filter((id) => !first.has(id)))
  const chunks = files.filter((file) => ![commonFile, runtimeFile, entryFile, appFile].includes(file))
  const wants = new Map(
    chunks.map((file) => [
      file,
      [...neededBy(bundles.get(file).modules.keys())].filter((id) => later.has(id)),
    ]),
  )

  // What the elements of page designs share must not bring the screens' parts with it: home places elements.
  const elementNames = new Set(
    fs
      .readdirSync(path.join(sourceFolder, 'lowcode'), { recursive: true })
      .map((file) => path.parse(file).name.split('.')[0]),
  )
  const isElement = (file) => elementNames.has(nameOf(file))
  const usersOf = (id) => chunks.filter((file) => wants.get(file).includes(id))
  const shared = { elements: [], screens: [] }
  const homeOf = new Map()
  for (const id of later) {
    const users = usersOf(id)
    const elements = users.filter(isElement)
    const group =
      elements.length > 1 ? 'elements' : users.length > 3 && !elements.length ? 'screens' : undefined
    if (group) {
      shared[group].push(id)
      homeOf.set(id, group)
    }
  }

  const textOf = (ids) => ids.map((id) => all.get(id).text).join('')
  const output = new Map()
  output.set(commonFile, textOf([...common.keys()].filter((id) => first.has(id))))
  for (const file of chunks) {
    // A module that few screens use is simply part of each; the first copy that arrives counts.
    const own = wants.get(file).filter((id) => !homeOf.has(id))
    output.set(file, fs.readFileSync(path.join(folder, file), 'utf8').trimEnd() + '\n' + textOf(own))
  }
  const sharedFile = (group) => `shared-${group}-${'0'.repeat(32)}.js`
  for (const [group, ids] of Object.entries(shared)) output.set(sharedFile(group), textOf(ids))

  const address = '/apph5/_expo/static/js/web/'
  const needs = Object.fromEntries(
    chunks
      .map((file) => [
        file,
        [
          ...new Set(
            wants
              .get(file)
              .map((id) => homeOf.get(id))
              .filter(Boolean),
          ),
        ],
      ])
      .filter(([, groups]) => groups.length)
      .map(([file, groups]) => [address + file, groups.map((group) => address + sharedFile(group))]),
  )
  const loader = `
;(function(){var needs=${JSON.stringify(needs)},load
Object.defineProperty(globalThis,'__loadBundleAsync',{configurable:true,set:function(own){load=own},get:function(){
return load&&function(file){return Promise.all((needs[file]||[]).concat(file).map(function(one){return load(one)}))}}})})()
`
  output.set(runtimeFile, fs.readFileSync(path.join(folder, runtimeFile), 'utf8') + loader)
  for (const file of [entryFile, appFile]) output.set(file, fs.readFileSync(path.join(folder, file), 'utf8'))

  // Files are cached for good under their names, so a build with other contents needs other names.
  const build = crypto
    .createHash('md5')
    .update([...output.values()].join(''))
    .digest('hex')
  const renamed = new Map([...output.keys()].map((file) => [file, `${nameOf(file)}-${build}.js`]))
  const rename = (text) => text.replace(/[\w.-]+-[0-9a-f]{32}\.js/g, (file) => renamed.get(file) ?? file)
  for (const file of files) fs.rmSync(path.join(folder, file))
  for (const [file, text] of output) fs.writeFileSync(path.join(folder, renamed.get(file)), rename(text))

  const page = path.join(dist, 'index.html')
  const early = `<link rel="preload" as="script" href="${address}${renamed.get(appFile)}">`
  fs.writeFileSync(page, rename(fs.readFileSync(page, 'utf8')).replace('</head>', `  ${early}\n  </head>`))
}
