// The bundler puts every module that two screens share into one file, which loads before the app starts and grows with
// each screen. This script takes that file apart after the build: the first scripts only contain what the first screen
// needs, the rest is loaded with the first screen that needs it.
import crypto from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'

const scriptsPath = '/apph5/_expo/static/js/web/'
/** The function in src/app/prefetchShop.ts that sends the first requests. */
const prefetchName = 'prefetchShop'
const noHash = '0'.repeat(32)
const nameOf = (file) => file.replace(/-[0-9a-f]{32}\.js$/, '')

// A module ends with its id and its dependencies: an array of ids, or a record that also lists chunks to load first.
const moduleEnd = /,(\d+),(\[[^\]]*\]|\{[^{}]*(?:\{[^{}]*\})?[^{}]*\})\);\s*$/
const lazyRequire = /\)\(d\[(\d+)\],d\.paths/g

class Module {
  constructor(text, found) {
    this.id = Number(found[1])
    this.code = text.slice(0, found.index)
    const { paths = {}, ...required } = JSON.parse(found[2])
    this.paths = paths
    this.required = Object.values(required)
    const lazy = new Set([...text.matchAll(lazyRequire)].map((match) => this.required[Number(match[1])]))
    this.lazy = [...lazy]
    this.immediate = this.required.filter((id) => !lazy.has(id))
  }

  get text() {
    const required = Object.keys(this.paths).length ? { ...this.required, paths: this.paths } : this.required
    return `${this.code},${this.id},${JSON.stringify(required)});\n`
  }
}

/** Reads a script as a list of modules. Code between the modules is kept as strings. */
function readFile(file) {
  return fs
    .readFileSync(file, 'utf8')
    .split(/^(?=__d\(|__r\()/m)
    .map((part) => {
      if (!part.startsWith('__d(')) return part
      const found = moduleEnd.exec(part)
      if (!found) throw new Error(`${file} has a module of an unknown form: ${part.slice(0, 200)}`)
      return new Module(part, found)
    })
}

const modulesOf = (parts) => parts.filter((part) => part instanceof Module)
const textOf = (parts) => parts.map((part) => (part instanceof Module ? part.text : part)).join('')

/**
 * Runs in the browser before all other scripts. It knows the stored name of each chunk, and the chunks on which it
 * depends. All of these are downloaded at the same time and run in their order, since a module must find its
 * dependencies.
 * The translations are downloaded in parallel. Their language is chosen by the same rules as in src/i18n/language.ts.
 */
function loader(scriptsPath, needs, hashes, translationFiles, conversionFile) {
  const stored = (file) => {
    const name = file.slice(scriptsPath.length, -3)
    return hashes[name] ? `${scriptsPath}${name}-${hashes[name]}.js` : file
  }
  const fetched = new Set()
  const fetchEarly = (file) => {
    if (fetched.has(file)) return
    fetched.add(file)
    const link = document.createElement('link')
    Object.assign(link, { rel: 'preload', as: 'script', href: stored(file) })
    document.head.appendChild(link)
  }
  const loading = new Map()
  /** Runs a chunk as soon as it is downloaded. A later import finds its modules, or waits for them. */
  const runEarly = (file) => {
    const script = document.createElement('script')
    const loaded = new Promise((resolve) => {
      Object.assign(script, { src: stored(file), onload: () => resolve(true), onerror: () => resolve(false) })
    })
    // The head only contains the script elements of chunks in flight.
    loaded.then(() => script.remove())
    loading.set(file, loaded)
    document.head.appendChild(script)
  }
  let load
  const run = async (file) => {
    const hasLoaded = await loading.get(file)
    // A second request for the chunk means that a module was missing after the first one: load it again.
    loading.delete(file)
    if (!hasLoaded) await load(stored(file))
  }
  const loadInOrder = (file) => {
    const files = [...(needs[file] ?? []), file]
    if (files.length > 1) files.forEach(fetchEarly)
    return files.reduce((before, one) => before.then(() => run(one)), Promise.resolve())
  }
  Object.defineProperty(globalThis, '__loadBundleAsync', {
    configurable: true,
    set: (loadBundle) => (load = loadBundle),
    get: () => load && loadInOrder,
  })

  // Reloads the tab once if one of the first scripts fails to load: the screen would stay blank. Older browsers only
  // report the type of the navigation as a number.
  const onScriptError = ({ target }) => {
    const { type } = performance.getEntriesByType('navigation')[0] ?? performance.navigation
    if (target.defer && type !== 'reload' && type !== 1) location.reload()
  }
  addEventListener('error', onScriptError, true)

  let language
  try {
    language = window.localStorage.getItem('appLanguage')
  } catch {}
  language ||= navigator.languages?.[0] ?? navigator.language ?? ''
  const isTraditional = /Hant|^zh-(TW|HK|MO)/i.test(language)
  runEarly(translationFiles[isTraditional ? 'zh-TW' : language.split('-')[0]] ?? translationFiles['zh-CN'])
  if (isTraditional) runEarly(conversionFile)
}

/** The translations of the app, each table with its language. */
const readTables = (folder) =>
  fs
    .readdirSync(folder)
    .filter((file) => file.endsWith('.json'))
    .map((file) => [path.parse(file).name, JSON.parse(fs.readFileSync(path.join(folder, file), 'utf8'))])

/**
 * Groups of shared modules, in the order in which they run: the dependencies of a module are in its own group or in an
 * earlier one.
 */
const sharedGroups = ['elements', 'lists', 'screens']

/**
 * Returns the group of each module that several chunks need. Modules that few chunks need have no group. The elements
 * of page designs have a group of their own: the home screen needs them, but not the code of the other screens.
 */
function groupShared(ids, sharedNeeds, elementFolder) {
  const elementNames = new Set(
    fs.readdirSync(elementFolder, { recursive: true }).map((file) => path.parse(file).name.split('.')[0]),
  )
  const groupOf = new Map()
  for (const id of ids) {
    const users = [...sharedNeeds.keys()].filter((file) => sharedNeeds.get(file).includes(id))
    const elements = users.filter((file) => elementNames.has(nameOf(file)))
    if (elements.length > 1) groupOf.set(id, 'elements')
    else if (users.length > 3) groupOf.set(id, elements.length ? 'lists' : 'screens')
  }
  return groupOf
}

/** File names without hashes. Duplicates get a number. */
function plainNames(files) {
  const plain = new Map()
  for (const file of files.sort()) {
    const name = nameOf(file)
    const taken = [...plain.values()].filter((other) => other.replace(/~\d+$/, '') === name).length
    plain.set(file, taken ? `${name}~${taken}` : name)
  }
  return plain
}

export function splitCommon(dist, sourceFolder) {
  const folder = path.join(dist, '_expo/static/js/web')
  const files = new Map(
    fs
      .readdirSync(folder)
      .filter((file) => file.endsWith('.js'))
      .map((file) => [file, readFile(path.join(folder, file))]),
  )
  const find = (name) => [...files.keys()].find((file) => nameOf(file) === name)
  const [runtimeFile, commonFile, entryFile, appFile] = [
    '__expo-metro-runtime',
    '__common',
    'index',
    'App',
  ].map(find)
  if (!runtimeFile || !commonFile || !entryFile || !appFile)
    throw new Error('The build lacks one of the scripts __expo-metro-runtime, __common, index and App')

  const all = new Map([...files.values()].flatMap(modulesOf).map((module) => [module.id, module]))
  const dependenciesOf = (ids) => {
    const seen = new Set()
    const open = [...ids]
    while (open.length) {
      const id = open.pop()
      if (seen.has(id)) continue
      seen.add(id)
      open.push(...(all.get(id)?.immediate ?? []))
    }
    return seen
  }

  // The bundler makes the root view a chunk of its own. Here it becomes part of the first scripts, so that importing it
  // needs no request.
  const [entryModules, appModules] = [entryFile, appFile].map((file) => modulesOf(files.get(file)))
  for (const module of entryModules) for (const { id } of appModules) delete module.paths[id]

  const firstIds = dependenciesOf([...entryModules, ...appModules].map((module) => module.id))
  const common = modulesOf(files.get(commonFile))
  const laterIds = new Set(common.map((module) => module.id).filter((id) => !firstIds.has(id)))

  const tables = readTables(path.join(sourceFolder, 'i18n/tables'))
  // Browsers parse a long JSON string faster than an object literal.
  for (const [language, table] of tables) {
    const [module] = modulesOf(files.get(find(language)))
    module.code = `__d(function(g,r,i,a,m){m.exports=JSON.parse(${JSON.stringify(JSON.stringify(table))})}`
  }

  const chunks = new Map(
    [...files].filter(([file]) => ![runtimeFile, commonFile, entryFile, appFile].includes(file)),
  )
  // Shared modules that are only loaded by `import()` had no chunk of their own, and need one now.
  for (const module of all.values()) {
    for (const id of module.lazy) {
      if (module.paths[id] || !laterIds.has(id)) continue
      const file = `part${id}-${noHash}.js`
      module.paths[id] = scriptsPath + file
      chunks.set(file, [all.get(id)])
    }
  }
  const sharedNeeds = new Map(
    [...chunks].map(([file, parts]) => {
      const ownIds = new Set(modulesOf(parts).map((module) => module.id))
      return [file, [...dependenciesOf(ownIds)].filter((id) => laterIds.has(id) && !ownIds.has(id))]
    }),
  )

  const groupOf = groupShared(laterIds, sharedNeeds, path.join(sourceFolder, 'lowcode'))
  const sharedFile = (group) => `shared-${group}-${noHash}.js`

  const conversionModule = [...all.values()].find(({ code }) => code.includes('"traditionalized"'))
  const needs = {}
  const output = new Map()
  for (const [file, parts] of chunks) {
    const neededGroups = new Set(sharedNeeds.get(file).map((id) => groupOf.get(id)))
    const groups = sharedGroups.filter((group) => neededGroups.has(group))
    // The conversion to traditional Chinese is loaded with the first scripts, and may be called before any other chunk
    // has loaded: its chunk must contain all its dependencies.
    const isAlone = modulesOf(parts).includes(conversionModule)
    if (groups.length && !isAlone)
      needs[scriptsPath + file] = groups.map((group) => scriptsPath + sharedFile(group))
    // Modules that few chunks need are copied into each of them. The first copy that loads is used.
    const copies = sharedNeeds.get(file).filter((id) => isAlone || !groupOf.has(id))
    output.set(file, `${textOf(parts).trimEnd()}\n${textOf(copies.map((id) => all.get(id)))}`)
  }
  for (const group of sharedGroups) {
    const ids = [...laterIds].filter((id) => groupOf.get(id) === group)
    output.set(sharedFile(group), textOf(ids.map((id) => all.get(id))))
  }
  // The first script sends the requests for the first screen while the other scripts are still loading.
  const prefetchModule = [...all.values()].find(({ code }) => code.includes(`e.${prefetchName}=`))
  if (!prefetchModule)
    throw new Error(`No module exports ${prefetchName}, which src/app/prefetchShop.ts should do`)
  const prefetchDependencies = dependenciesOf([prefetchModule.id])
  const startModules = [...common, ...entryModules, ...appModules].filter(({ id }) => firstIds.has(id))
  const startFiles = [`prefetch-${noHash}.js`, `start-${noHash}.js`]
  const [prefetchCode, startCode] = [true, false].map((isNeeded) =>
    textOf(startModules.filter(({ id }) => prefetchDependencies.has(id) === isNeeded)),
  )
  output.set(startFiles[0], `${prefetchCode}__r(${prefetchModule.id}).${prefetchName}();\n`)
  output.set(startFiles[1], startCode)
  // The call that starts the app is in a short file of its own: to find the line number of a call, browsers read its
  // whole file again.
  output.set(entryFile, textOf(files.get(entryFile).filter((part) => !(part instanceof Module))))
  // Chunks refer to each other by plain names. Only the runtime script knows the names under which they are stored,
  // which contain a hash of the content. So files can be cached forever, and members only download what has changed.
  const plain = plainNames([...output.keys()])
  const hashed = /[\w.-]+-[0-9a-f]{32}\.js/g
  const withPlainNames = (text) =>
    text.replace(hashed, (file) => (plain.has(file) ? `${plain.get(file)}.js` : file))
  const stored = new Map()
  const store = (file, text) => {
    const hash = crypto.createHash('md5').update(text).digest('hex').slice(0, 10)
    stored.set(file, `${plain.get(file)}-${hash}.js`)
    fs.writeFileSync(path.join(folder, stored.get(file)), text)
    return hash
  }
  for (const file of files.keys()) fs.rmSync(path.join(folder, file))
  const hashes = {}
  for (const [file, text] of output) hashes[plain.get(file)] = store(file, withPlainNames(text))
  const plainPath = (file) => `${scriptsPath}${plain.get(file)}.js`
  const conversionFile = [...output.keys()].find((file) =>
    modulesOf(chunks.get(file) ?? []).includes(conversionModule),
  )
  if (!conversionFile)
    throw new Error('src/base/chineseScript.ts has no chunk of its own: import it with `import()` only')
  const translationFiles = Object.fromEntries(
    tables.map(([language]) => [language, `${scriptsPath}${language}.js`]),
  )
  const loaderArguments = [scriptsPath, needs, hashes, translationFiles, plainPath(conversionFile)].map(
    (one) => JSON.stringify(one),
  )
  plain.set(runtimeFile, nameOf(runtimeFile))
  store(runtimeFile, withPlainNames(`${textOf(files.get(runtimeFile))}\n;(${loader})(${loaderArguments})\n`))

  const page = path.join(dist, 'index.html')
  const html = fs
    .readFileSync(page, 'utf8')
    .replace(/<script[^>]*__common[^>]*><\/script>/, (tag) =>
      startFiles.map((file) => tag.replace(commonFile, file)).join(''),
    )
  fs.writeFileSync(
    page,
    html.replace(hashed, (file) => stored.get(file) ?? file),
  )
}
