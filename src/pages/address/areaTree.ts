import { createListeners } from '@/base/listeners'
import type { ApiResponse } from '@/services/response'
import { post } from '@/services/mainRequest'
import type { AreaNode } from '@/services/mainApi/types'

/** An entry of the selected path, such as a city. Entries that the area library lacks only have a name. */
export type AreaEntry = Partial<AreaNode>

/** Names of the fields that contain the label and the value of an entry. */
export interface KeyMap {
  text: string
  value: string
}

export interface TypedArea {
  inputProvince: string
  inputCity: string
  inputDistrict: string
}

export interface LevelQuery {
  returnAliasName: boolean
  parentId: AreaNode['id']
  status: 1
  divisionLevel: number
}

export interface AreaTreeOptions {
  /** The selected path, read on mount and at each opening. */
  value?: AreaEntry[]
  /** The deepest level that is loaded. */
  maxLevel?: number
  /** The minimum number of columns once something is selected. */
  fixLevel?: number
  /** The field of a node that contains its loaded children. */
  childrenKey?: string
  keyMap?: KeyMap
  /** API path for loading a level. An empty string disables loading. */
  fetchNodesUrl?: string
  /** Loads a level, in place of the request to `fetchNodesUrl`. */
  fetchNodeFn?: (query: LevelQuery & { parentTreeNode?: AreaNode }) => Promise<ApiResponse<AreaNode[]>>
  onChange?: (value: AreaEntry[]) => void
  onCustomInputFormChange?: (typed: TypedArea) => void
  /** Called with the countries once the library has been searched for `value`. */
  onInitTreeSuccess?: (roots: AreaNode[]) => void
}

export interface AreaTreeState {
  value: AreaEntry[]
  searchText: string
  /** The selected row of each column. */
  selectedIndexes: number[]
  columns: AreaNode[][]
  /** The selected path. */
  selected: AreaEntry[]
  /** Status of the level below the selected path. */
  nextLevelStatus?: 'loading' | 'failed'
  isTyping: boolean
  typed: TypedArea
}

const defaultUrl = '/portal/addressLibrary/queryAddressList?untransfer=true'
const noTypedArea: TypedArea = { inputProvince: '', inputCity: '', inputDistrict: '' }
/** Delay in ms before the next level loads, so that members can tap through a list without loading each entry. */
const tapDelayMs = 300
/** Id of the province whose cities also have an alias. */
const aliasProvinceId = 60000

const copy = (value?: AreaEntry[]): AreaEntry[] =>
  Array.isArray(value) ? value.map((entry) => ({ ...entry })) : []

/**
 * State and rules of the area picker: the loaded part of the area library, and the selected path. Each level is loaded
 * once; after an error, the next tap or opening loads it again.
 */
export function createAreaTree(initialOptions: AreaTreeOptions) {
  let options = initialOptions
  /** The parent of all countries. */
  const root: AreaNode = { id: 0 }
  const requests = new Map<AreaNode, Promise<AreaNode[]>>()
  const failed = new Set<AreaNode>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let confirmed: AreaEntry[] = []
  let isValueChecked = false
  /** Whether the member has selected something since the sheet opened. */
  let isTouched = false
  let isClosed = false

  const childrenKey = () => options.childrenKey ?? 'children'
  const maxLevel = () => options.maxLevel ?? 4
  const url = () => options.fetchNodesUrl ?? defaultUrl
  const childrenOf = (node?: AreaNode) => node?.[childrenKey()] as AreaNode[] | undefined
  const valueOf = (entry?: AreaEntry) => entry?.[options.keyMap?.value ?? 'value']
  const isKnown = (node: AreaNode) => Boolean(childrenOf(node) || node.isLoaded)

  let state: AreaTreeState = {
    value: copy(initialOptions.value),
    searchText: '',
    selectedIndexes: [],
    columns: [[]],
    selected: [],
    isTyping: false,
    typed: noTypedArea,
  }
  const { subscribe, notify } = createListeners()

  function visibleCountries(searchText: string): AreaNode[] {
    const all = childrenOf(root) ?? []
    const query = searchText.toLowerCase()
    return query
      ? all.filter((node) =>
          [node.divisionName, node.aliasName].some((name) => name?.toLowerCase().includes(query)),
        )
      : all
  }

  function columnsOf({ searchText, selectedIndexes }: AreaTreeState): AreaNode[][] {
    const columns = [visibleCountries(searchText)]
    for (const index of selectedIndexes) {
      const children = childrenOf(columns[columns.length - 1][index])
      if (!children) break
      columns.push(children)
    }
    while (selectedIndexes.length && columns.length < (options.fixLevel ?? -1)) columns.push([])
    return columns
  }

  const selectedNodes = ({ columns, selectedIndexes }: AreaTreeState) => {
    const nodes = selectedIndexes.map((index, column) => columns[column]?.[index])
    const end = nodes.findIndex((node) => !node)
    return end < 0 ? nodes : nodes.slice(0, end)
  }

  const withoutChildren = (node: AreaNode): AreaEntry => {
    const entry: AreaEntry = { ...node }
    delete entry[childrenKey()]
    delete entry.isLoaded
    return entry
  }

  function patch(changes: Partial<AreaTreeState> = {}) {
    state = { ...state, ...changes }
    state.columns = columnsOf(state)
    const path = selectedNodes(state)
    const end = path[path.length - 1] ?? root
    state.selected = path.map(withoutChildren)
    state.nextLevelStatus = failed.has(end) ? 'failed' : requests.has(end) ? 'loading' : undefined
    notify()
  }

  async function requestLevel(parent: AreaNode, divisionLevel: number): Promise<AreaNode[]> {
    const { id: parentId } = parent
    const query: LevelQuery = {
      returnAliasName: Number(parentId) === aliasProvinceId && divisionLevel === 3,
      parentId,
      status: 1,
      divisionLevel,
    }
    const reply = options.fetchNodeFn
      ? await options.fetchNodeFn({ ...query, parentTreeNode: parent === root ? undefined : parent })
      : await post<AreaNode[]>(url(), { param: query }, { read: true })
    if (!reply?.success) throw new Error('The level failed to load')
    const nodes = reply.data ?? []
    const isTaiwan = (node: AreaNode) => node.divisionName === '中國臺灣'
    return [...nodes.filter(isTaiwan), ...nodes.filter((node) => !isTaiwan(node))]
  }

  function loadLevel(parent: AreaNode, level: number): Promise<AreaNode[]> {
    if (isKnown(parent)) return Promise.resolve(childrenOf(parent) ?? [])
    const pending = requests.get(parent)
    if (pending) return pending
    const loading = requestLevel(parent, level)
      .then(
        (nodes) => {
          parent.isLoaded = true
          if (nodes.length) parent[childrenKey()] = nodes
          return nodes
        },
        (error) => {
          console.warn('The area library failed to load:', String(error))
          failed.add(parent)
          throw error
        },
      )
      .finally(() => {
        requests.delete(parent)
        patch()
      })
    failed.delete(parent)
    requests.set(parent, loading)
    patch()
    return loading
  }

  /** Loads the level below the selected path. */
  function loadNextLevel() {
    const path = selectedNodes(state)
    const end = path[path.length - 1]
    if (!end || !url()) return
    if (path.length >= maxLevel()) end.isLoaded = true
    else loadLevel(end, path.length + 1).catch(() => {})
  }

  /** Returns how many entries of a path to keep. An unknown entry in the middle is kept, but nothing below it. */
  async function countToKeep(path: AreaEntry[]): Promise<number> {
    let parent = root
    for (let index = 0; ; index++) {
      const nodes = await loadLevel(parent, index + 1)
      const node = nodes.find((one) => valueOf(one) === valueOf(path[index]))
      const isLast = index >= path.length - 1
      if (!nodes.length || (isLast && index > 0 && !node)) return index
      if (isLast) return path.length
      if (!node) return index + 1
      parent = node
    }
  }

  /** Searches the library for the initial value, and removes the entries that it lacks. */
  async function checkValue() {
    const value = copy(options.value)
    try {
      const count = url() ? await countToKeep(value) : value.length
      // Don't overwrite a path that the member has confirmed meanwhile.
      if (isValueChecked || isClosed) return
      isValueChecked = true
      if (count < value.length) {
        confirmed = value.slice(0, count)
        patch({ value: copy(confirmed) })
        options.onChange?.(copy(confirmed))
      }
      if (!isTouched) patch({ selectedIndexes: indexesOf(state.value) })
      options.onInitTreeSuccess?.(childrenOf(root) ?? [])
    } catch {
      // Keeps the value after a loading error. The next opening of the picker retries.
    }
  }

  function indexesOf(value: AreaEntry[]): number[] {
    const indexes: number[] = []
    let nodes = childrenOf(root)
    for (const entry of value) {
      const index = nodes?.findIndex((node) => valueOf(node) === valueOf(entry)) ?? -1
      if (index < 0) break
      indexes.push(index)
      nodes = childrenOf(nodes![index])
    }
    return indexes
  }

  function selectPath(selectedIndexes: number[], changes: Partial<AreaTreeState> = {}) {
    isTouched = true
    patch({ ...changes, selectedIndexes })
    clearTimeout(timer)
    timer = setTimeout(loadNextLevel, tapDelayMs)
  }

  function setPath(value?: AreaEntry[]) {
    confirmed = copy(value)
    patch({ value: copy(confirmed), selectedIndexes: indexesOf(confirmed) })
  }

  /** Confirms the selection. Returns `false` if a typed place lacks its province or city. */
  function onConfirmClick(): boolean {
    const { isTyping, typed, selected } = state
    if (isTyping && !(typed.inputProvince.trim() && typed.inputCity.trim())) return false
    if (isTouched || isTyping) isValueChecked = true
    confirmed = isTyping ? [selected[0] ?? {}] : isTouched && selected.length ? selected : state.value
    patch({ value: copy(confirmed), typed: noTypedArea, isTyping: false })
    options.onChange?.(copy(confirmed))
    if (isTyping) options.onCustomInputFormChange?.({ ...typed })
    return true
  }

  return {
    get: () => state,
    subscribe,
    setOptions(next: AreaTreeOptions) {
      options = next
    },
    start() {
      isClosed = false
      const value = copy(options.value)
      confirmed = value.length ? value : [{}]
      patch({ value: copy(confirmed) })
      void checkValue()
    },
    stop() {
      isClosed = true
      clearTimeout(timer)
    },

    openPopup() {
      isTouched = false
      const value = copy(options.value)
      patch({
        value,
        searchText: '',
        isTyping: false,
        typed: noTypedArea,
        selectedIndexes: indexesOf(value),
      })
      if (isValueChecked) loadNextLevel()
      else void checkValue()
    },
    bindChange: (column: number, index: number) =>
      selectPath([...state.selectedIndexes.slice(0, column), index]),
    search(searchText: string) {
      if (searchText !== state.searchText) selectPath([0], { searchText })
    },
    retry: () => (state.selectedIndexes.length ? loadNextLevel() : void checkValue()),
    toggleInputForm() {
      const [, province, city, district] = state.selected
      const typed = {
        inputProvince: province?.divisionName ?? '',
        inputCity: city?.divisionName ?? '',
        inputDistrict: district?.divisionName ?? '',
      }
      patch(state.isTyping ? { isTyping: false, typed: noTypedArea } : { isTyping: true, typed })
    },
    type: (changes: Partial<TypedArea>) => patch({ typed: { ...state.typed, ...changes } }),
    /** Whether the province can't be typed: it was selected, and belongs to the second country of the list. */
    isProvinceLocked: () => state.selectedIndexes[0] === 1 && Boolean(state.selected[1]?.divisionName),
    onConfirmClick,
    cancel: () => patch({ value: copy(confirmed), selectedIndexes: indexesOf(confirmed) }),

    getValue: (): AreaEntry[] => JSON.parse(JSON.stringify(state.value)),
    setValue: setPath,
    reset() {
      setPath(options.value)
      patch({ selectedIndexes: [], searchText: '', typed: noTypedArea })
    },
  }
}

export type AreaTree = ReturnType<typeof createAreaTree>
