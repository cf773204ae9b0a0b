import { evaluateExpression, runScript, type Names } from '@/base/expression'
import { tpx } from '@/base/scale'
import { readPath } from '@/base/text'

type BindData = Record<string, any>

/**
 * What a page design shows for a path into the page's data: a number as such, anything else as text, and the empty
 * text for what is missing or false. `raw` leaves records and true as they are.
 */
export function getBindDataStringByKey(data: unknown, path: string, raw = false): any {
  const value = path ? readPath(data, path) : undefined
  if (value === undefined || value === null || value === false) return ''
  return raw || typeof value === 'number' ? value : String(value)
}

export const isBindEvalString = (key: string) => key.includes('bindData.') || key.includes('bindData[')

const isTrue = (bindData: BindData, key: string) =>
  Boolean(
    isBindEvalString(key) ? evaluateExpression(key, { bindData }) : getBindDataStringByKey(bindData, key),
  )

/** Whether an element shows: its show key decides, else its hide key. */
export function checkRenderElementShowStatus(
  bindData: BindData = {},
  { bindDataShowKey, bindDataHideKey }: { bindDataShowKey?: string; bindDataHideKey?: string } = {},
): boolean {
  try {
    if (bindDataShowKey) return isTrue(bindData, bindDataShowKey)
    return !bindDataHideKey || !isTrue(bindData, bindDataHideKey)
  } catch (error) {
    console.warn('A show or hide key failed:', (error as Error).message)
    return true
  }
}

/** Runs an element's script over its configuration, which it changes in place: hand it a copy. */
export function filterConfigByScript<Config extends object>(
  script: string,
  bindData: BindData,
  config: Config = {} as Config,
  context: Names = {},
): Config {
  try {
    runScript(script, { ...context, bindData, config })
  } catch (error) {
    console.warn('解析后台filter出错', (error as Error).message)
  }
  return config
}

const scaledNames = [
  'flex',
  'width',
  'height',
  'fontSize',
  'lineHeight',
  'bottom',
  'top',
  'left',
  'right',
  'gutter',
]

function scaleLength(value: string): string | number {
  const length = parseFloat(value)
  // Words such as "auto" are no lengths.
  if (value.includes('%') || Number.isNaN(length)) return value
  return tpx(value.includes('rpx') ? length / 2 : length)
}

function fillPlaceholder(value: string, bindData: BindData): string {
  const [placeholder, path] = /\$\{(.*)\}/.exec(value) ?? []
  const bound = path && getBindDataStringByKey(bindData, path)
  return placeholder && bound ? value.replace(placeholder, () => String(bound)) : value
}

function toCamelCase(name: string): string {
  const joined = name.replace(/[^a-z\d]+(.)?/gi, (_, next: string | undefined) => next?.toUpperCase() ?? '')
  return joined.charAt(0).toLowerCase() + joined.slice(1)
}

/** An element's style text, such as "width: 200rpx; color: ${shop.color}", as a style record. */
export function cssTextToJsObjWithBindData(
  styleText: string,
  bindData: BindData,
): Record<string, string | number> {
  const style: Record<string, string | number> = {}
  for (const declaration of (styleText || '').replace(/[\r\n]/g, '').split(';')) {
    if (!declaration.trim()) continue
    const [name, text = ''] = declaration.split(':').map((part) => part.trim())
    const value = fillPlaceholder(text, bindData)
    style[toCamelCase(name)] = scaledNames.includes(name) ? scaleLength(value) : value
  }
  return style
}
