import { evaluateExpression, runScript, type Names } from '@/base/expression'
import { tpx } from '@/base/scale'
import { readPath } from '@/base/text'

type BindData = Record<string, any>

/**
 * Returns the data at a path in the form that page designs show: numbers unchanged, other values as strings, and an
 * empty string for missing values and `false`. With `raw`, objects and `true` stay unchanged, too.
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

/** Whether an element is visible. `bindDataShowKey` wins over `bindDataHideKey`. */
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

/** Runs the script of a page-design element. The script changes `config` in place, so pass a copy. */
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
  // Percentages, and keywords such as "auto", stay unchanged.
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

/** Converts the CSS text of a page-design element, such as "width: 200rpx; color: ${shop.color}", to a style object. */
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
