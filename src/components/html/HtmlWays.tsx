import { HtmlBlock } from './HtmlBlock'
import type { HtmlRenderProps } from './htmlProps'
import { NativeHtmlRender } from './NativeHtmlRender'
import { WebViewHtmlRender } from './WebViewHtmlRender'

/** Selects the renderer: the one that the caller wants, or `HtmlBlock`. */
export default function HtmlWays({ useWebView, useNativeRendering, ...props }: HtmlRenderProps) {
  if (useWebView) return <WebViewHtmlRender {...props} />
  if (useNativeRendering) return <NativeHtmlRender {...props} />
  return <HtmlBlock {...props} />
}
