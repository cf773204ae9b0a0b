import { HtmlBlock } from './HtmlBlock'
import type { HtmlRenderProps } from './htmlProps'
import { NativeHtmlRender } from './NativeHtmlRender'
import { WebViewHtmlRender } from './WebViewHtmlRender'

/** Draws the HTML in the way that the caller asks for, else in the platform's usual one. */
export default function HtmlWays({ useWebView, useNativeRendering, ...props }: HtmlRenderProps) {
  if (useWebView) return <WebViewHtmlRender {...props} />
  if (useNativeRendering) return <NativeHtmlRender {...props} />
  return <HtmlBlock {...props} />
}
