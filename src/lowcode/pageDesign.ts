import type { ClickAction } from '@/config/stateTypes'

// A shop draws its pages in a designer; the client receives each as a JSON document. Lengths are units of a
// 375-unit-wide design.

/** What elements may show: the page's model, see `usePageBind`. Embedding elements add records of their own. */
export type BindData = Record<string, any>

export interface Sides {
  top?: number
  bottom?: number
  left?: number
  right?: number
}

/** Settings that every type of element shares; its own stand beside them. */
export interface ElementConfig {
  position?: string
  /** A member that is no number, such as "auto", leaves its side free. */
  positionVal?: { left?: unknown; top?: unknown; right?: unknown; bottom?: unknown }
  /** Keeps clear of the status bar and of the lower edge. */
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
  /** CSS declarations whose values may hold "${path}". */
  styles?: string
  /** Changes the configuration before anything is drawn. */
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
  /** The element's place on its page. */
  orgIdx?: number
}

export interface PageInfo {
  title?: string
  backgroundColor?: string
  backgroundImage?: string
  backgroundImageResizeMode?: string
  statusBarColor?: string
  hiddenDefaultStatusBar?: boolean
  /** On phones the page's last tabs collapse what stands above them. */
  isLastTabsPage?: boolean
}

/** Source text, as the designer typed it, to its translations by language. */
export type LangJson = Record<string, Record<string, string>>

export interface DesignPage {
  info: PageInfo
  elements: DesignElement[]
  langJson?: LangJson
}

/** The first page is drawn; category tabs address the others by their index. */
export type PageDesign = DesignPage[]

/** What the page designer steers while it shows its work in this client. */
export interface DesignerPreview {
  showPages: (pages: PageDesign) => void
  setSelectedPath: (path: string[]) => void
}

/** What the frames hand to the view of an element. */
export interface ElementViewProps<Config = object> {
  config: ElementConfig & Config
  bindData: BindData
  /** False only in the designer's preview. */
  disabled?: boolean
  idx?: number
  parentKeys?: (number | string)[]
  currentElementIndex?: (number | string)[]
}

const isRecord = (value: unknown): value is Record<string, any> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Without the places in its lists that hold nothing: a slide or a tab that is none must not cost the others. */
function readConfig(config: unknown): ElementConfig {
  if (!isRecord(config)) return {}
  const broken = Object.entries(config).filter(([, list]) => Array.isArray(list) && list.includes(null))
  if (!broken.length) return config
  const whole = broken.map(([name, list]) => [name, list.filter((entry: unknown) => entry !== null)])
  return { ...config, ...Object.fromEntries(whole) }
}

function readElement(element: unknown, orgIdx: number): DesignElement | undefined {
  if (isRecord(element)) {
    const type = typeof element.type === 'string' ? element.type : ''
    return { ...element, type, config: readConfig(element.config), orgIdx }
  }
  console.warn('A page design has an empty element at', orgIdx)
}

/** The pages of a design with all that views rely on; nothing when it has no page to draw. */
export function readPageDesign(design: unknown): PageDesign | undefined {
  if (!Array.isArray(design) || !Array.isArray(design[0]?.elements)) return
  return design.map((page: any) => ({
    ...page,
    info: isRecord(page?.info) ? page.info : {},
    elements: Array.isArray(page?.elements) ? page.elements.map(readElement).filter(Boolean) : [],
  }))
}
