/*
 * Converts HTML to native views through `RenderHTML`. Image URLs pass two stages:
 * `normalizeHtmlImages` edits the markup, then the visitor applies `toHttps` to the parsed
 * elements. An entry in `tagsStyles` replaces the whole default for that tag, so a caller's `p`
 * without a margin loses the default one.
 */
import { RenderHTML, type MixedStyleDeclaration } from '@native-html/render'
import { View } from 'react-native'

import { openUrl } from '@/platform/openUrl'
import { toHttps } from '@/platform/toHttps'

import { normalizeHtmlImages } from './htmlImages'
import { defaultWidth, type HtmlProps } from './htmlProps'

const defaultStyles: Record<string, MixedStyleDeclaration> = {
  body: { whiteSpace: 'normal', color: '#333' },
  p: { marginVertical: 5 },
  text: { color: '#333' },
}
/**
 * This and the next two constants live outside the component to keep their identity between
 * renders.
 */
const plainText = { allowFontScaling: false }
const linkProps = { a: { onPress: (_: unknown, url: string) => openUrl(url) } }
const imageVisitor = {
  onElement: ({ name, attribs }: { name: string; attribs: Record<string, string> }) => {
    if (name === 'img' && attribs.src) attribs.src = toHttps(attribs.src)
  },
}

/** Renders the HTML with native text and image views. */
export function HtmlBlock({ html, width = defaultWidth, tagsStyles }: HtmlProps) {
  // Empty HTML still takes up the requested width.
  if (!html) return <View style={{ width }} />
  return (
    <RenderHTML
      source={{ html: normalizeHtmlImages(html) }}
      contentWidth={width}
      tagsStyles={{ ...defaultStyles, ...(tagsStyles as typeof defaultStyles) }}
      defaultTextProps={plainText}
      renderersProps={linkProps}
      domVisitors={imageVisitor}
    />
  )
}
