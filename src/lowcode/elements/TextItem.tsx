/*
 * Renders a text element of a page design. The text comes from the page's data or from the design
 * itself, and is then localised for the current language. The style combines the design's own
 * settings with two properties taken from its custom CSS. If the element has a usable click
 * action, the finished text is wrapped in a click area.
 */
import { Platform, type TextStyle } from 'react-native'

import { tpx } from '@/base/scale'
import { renderStrTemplate } from '@/base/text'
import { Txt } from '@/components/Txt'
import { currentLanguage } from '@/i18n/language'
import { checkClickActionIsAnbled } from '@/utils/linkAction'
import { cssTextToJsObjWithBindData, getBindDataStringByKey } from '@/utils/pageBind'

import { ClickArea } from '../ClickArea'
import { safeStyle } from '../elementStyle'
import { getLocaleText, useLangJson } from '../langJson'
import type { BindData, ElementViewProps } from '../pageDesign'

interface TextConfig {
  text?: string
  /** Path in the page's data, or a template with "${path}". */
  bindDataKey?: string
  /** Font size in points, not scaled to the window. */
  fontSize?: number
  fontColor?: string
  fontWeight?: TextStyle['fontWeight']
  fontStyle?: TextStyle['fontStyle']
  /** Multiple of the font size. */
  lineHeight?: number
  textAlign?: TextStyle['textAlign']
  /** Truncates the text to one line. */
  textOverflow?: boolean
}

/**
 * Order of sources: without a key the fixed text, with "${" in the key a filled template,
 * otherwise the value at that path. The fixed text also stands in when the path gives an empty
 * string, but not when a template does.
 */
function textOf({ text, bindDataKey }: TextConfig, bindData: BindData): string {
  if (!bindDataKey) return String(text ?? '')
  if (bindDataKey.includes('${')) return renderStrTemplate(bindDataKey, bindData)
  const bound = getBindDataStringByKey(bindData, bindDataKey)
  return String(bound === '' ? (text ?? '') : bound)
}

/**
 * Used when the design gives no line height, or 0. A font size of 20 then gets a line height of 30
 * in browsers and 20 on devices.
 */
const defaultLineHeight = Platform.OS === 'web' ? 1.5 : 1

export function TextItem({ config, bindData }: ElementViewProps<TextConfig>) {
  const { langJson } = useLangJson()
  const { fontSize = 0, lineHeight, styles, bindDataKey, clickAction } = config
  // Only `fontStyle` and `textDecoration` of the custom CSS are used below. The design's own
  // `fontStyle` wins over the one from the CSS.
  const customStyle = styles ? cssTextToJsObjWithBindData(styles, bindData) : {}
  // A missing or zero font size falls back to a scaled 12 and sets no line height, because the
  // multiple would have nothing to apply to. A given size is used unscaled.
  const style = safeStyle({
    textAlign: config.textAlign,
    fontSize: fontSize > 0 ? fontSize : tpx(12),
    fontWeight: config.fontWeight,
    fontStyle: config.fontStyle || customStyle.fontStyle,
    ...(config.fontColor && { color: config.fontColor }),
    ...(fontSize > 0 && { lineHeight: (lineHeight || defaultLineHeight) * fontSize }),
    textDecorationLine: customStyle.textDecoration,
  } as TextStyle)
  // Tests in a browser can find texts with page data by this attribute.
  const testAttribute =
    Platform.OS === 'web' && bindDataKey ? { dataSet: { bindKey: bindDataKey } } : undefined

  const content = (
    <Txt style={style} numberOfLines={config.textOverflow ? 1 : undefined} {...testAttribute}>
      {getLocaleText(textOf(config, bindData), langJson, currentLanguage())}
    </Txt>
  )
  return checkClickActionIsAnbled(clickAction) ? (
    <ClickArea action={clickAction}>{content}</ClickArea>
  ) : (
    content
  )
}
