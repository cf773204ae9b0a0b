import type { ClickAction } from '@/config/stateTypes'

// Page designs are created by shops and received as JSON. Their lengths are for a screen that is 375 units wide.

/** The data that elements can show, see `usePageBind`. Elements that contain custom layouts add fields for them. */
export type BindData = Record<string, any>

export interface Sides {
  top?: number
  bottom?: number
  left?: number
  right?: number
}

/** Settings that all element types share. Each type adds its own. */
export interface ElementConfig {
  position?: string
  /** Offsets. Values that aren't numbers, such as "auto", are ignored. */
  positionVal?: { left?: unknown; top?: unknown; right?: unknown; bottom?: unknown }
  /** Whether offsets are measured from the safe area. */
  isFixedSafe?: boolean
  padding?: Sides
  margin?: Sides
  radius?: { leftTop?: number; rightTop?: number; leftBottom?: number; rightBottom?: number }
  width?: number | string
  height?: number | string
  shadow?: boolean
  backgroundColor?: string
  backgroundImage?: string
  backgroundImageResizeMode?: string
  /** CSS declarations. Their values may contain "${path}". */
  styles?: string
  /** Script that changes the configuration before the element renders. */
  filterScript?: string
  bindDataShowKey?: string
  bindDataHideKey?: string
  clickAction?: ClickAction
  isFooter?: boolean
  [field: string]: any
}

export interface DesignElement {
  type?: string
  config: ElementConfig
  /** Index of the element on its page. */
  orgIdx?: number
}

export interface PageInfo {
  title?: string
  backgroundColor?: string
  backgroundImage?: string
  backgroundImageResizeMode?: string
  statusBarColor?: string
  hiddenDefaultStatusBar?: boolean
  /** Native: the elements above the last tabs scroll away, while the tabs stay visible. */
  isLastTabsPage?: boolean
}

/** Translations: by source text, then by language. */
export type LangJson = Record<string, Record<string, string>>

export interface DesignPage {
  info: PageInfo
  elements: DesignElement[]
  langJson?: LangJson
}

/** The pages of a design. The first page is shown, and category tabs refer to the others by index. */
export type PageDesign = DesignPage[]

/** Callbacks for the changes that the page designer posts to its preview. */
export interface DesignerPreview {
  showPages: (pages: PageDesign) => void
  setSelectedPath: (path: string[]) => void
}

/** Props of the view of an element. */
export interface ElementViewProps<Config = object> {
  config: ElementConfig & Config
  bindData: BindData
  /** `false` only in the page designer's preview. */
  disabled?: boolean
  idx?: number
  parentKeys?: (number | string)[]
  currentElementIndex?: (number | string)[]
}

const isRecord = (value: unknown): value is Record<string, any> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * Removes `null` from the lists of an element and of the elements inside it: a missing slide or tab must not break the
 * others.
 */
function normalizeConfig(config: unknown): ElementConfig {
  if (!isRecord(config)) return {}
  const normalizeEntry = (entry: unknown) =>
    isRecord(entry) && 'config' in entry ? { ...entry, config: normalizeConfig(entry.config) } : entry
  const normalizeList = (list: unknown[]) => list.filter((entry) => entry !== null).map(normalizeEntry)
  return Object.fromEntries(
    Object.entries(config).map(([name, value]) => [
      name,
      Array.isArray(value) ? normalizeList(value) : value,
    ]),
  )
}

function normalizeElement(element: unknown, orgIdx: number): DesignElement | undefined {
  if (isRecord(element)) {
    const type = typeof element.type === 'string' ? element.type : ''
    return { ...element, type, config: normalizeConfig(element.config), orgIdx }
  }
  console.warn('A page design has an empty element at', orgIdx)
}

/**
 * Checks a page design and adds missing fields, so that views can rely on them. Returns `undefined` if there is no page
 * to show.
 */
export function normalizePageDesign(design: unknown): PageDesign | undefined {
  if (!Array.isArray(design) || !Array.isArray(design[0]?.elements)) return
  return design.map((page: any) => ({
    ...page,
    info: isRecord(page?.info) ? page.info : {},
    elements: Array.isArray(page?.elements) ? page.elements.map(normalizeElement).filter(Boolean) : [],
  }))
}
