import { HtmlBlock } from './HtmlBlock'
import type { HtmlRenderProps } from './htmlProps'
import { NativeHtmlRender } from './NativeHtmlRender'
import { WebViewHtmlRender } from './WebViewHtmlRender'

/** Selects the renderer by the caller's props. `HtmlBlock` is the default. */
export default function HtmlRenderers({ useWebView, useNativeRendering, ...props }: HtmlRenderProps) {
  if (useWebView) return <WebViewHtmlRender {...props} />
  if (useNativeRendering) return <NativeHtmlRender {...props} />
  return <HtmlBlock {...props} />
}
