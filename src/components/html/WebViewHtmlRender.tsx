/*
 * Builds a separate document from the HTML and its scoped styles, shows it in `HtmlFrame` and
 * adapts to the messages that come back. A height message updates the state and thus the frame,
 * while a link click goes to the caller. The page is laid out at `width` and can then be scaled as
 * a whole to `scaleWidth`.
 */
import { useState } from 'react'
import { Platform, View } from 'react-native'

import { createBlockId, createNonce } from './blockId'
import { blockPage } from './blockPage'
import { cleanHtml } from './cleanHtml'
import { HtmlFrame } from './HtmlFrame'
import { defaultWidth, type HtmlFrameProps, type TagsStyles } from './htmlProps'
import { styleObjectToScopedCSS } from './styleObjectToScopedCSS'

/** Message that the document of `blockPage` sends to the app. */
type HtmlRenderMessage = { type: 'height'; height: number } | { type: 'link-click'; url: string }

const isWeb = Platform.OS === 'web'
const minHeight = 100

const defaultStyles: TagsStyles = {
  body: {
    margin: '0',
    padding: '0',
    fontFamily: '-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, sans-serif',
    fontSize: '14px',
    lineHeight: '1.5',
    color: '#333',
    backgroundColor: 'transparent',
  },
  img: { maxWidth: '100%', height: 'auto', display: 'block', margin: '8px 0' },
  p: { margin: '8px 0' },
  a: { color: '#007AFF', textDecoration: 'none' },
}
const plainLink = { pointerEvents: 'none', cursor: 'default', color: '#333' }

/**
 * Returns undefined for text that isn't JSON. The shape of parsed text isn't checked, so
 * `handleMessage` compares `type` before it uses a field.
 */
function readMessage(text: string): HtmlRenderMessage | undefined {
  try {
    return JSON.parse(text)
  } catch (error) {
    console.warn('WebView message parse error:', String(error))
  }
}

/** Renders the HTML as a document of its own, as high as its content. */
export function WebViewHtmlRender({
  html = '',
  width = defaultWidth,
  scaleWidth,
  webViewHeight,
  tagsStyles,
  disableAnchorClick = false,
  onClickLink,
}: HtmlFrameProps) {
  // Created once per mount: a new id or nonce on each render would change `page` and reload the
  // document. Web gets no nonce, so `blockPage` adds no script there.
  const [{ id, nonce }] = useState(() => ({ id: createBlockId(), nonce: isWeb ? undefined : createNonce() }))
  const [height, setHeight] = useState(webViewHeight || 300)

  const styles = { ...defaultStyles, ...tagsStyles }
  // Assigns to the merged copy, so `defaultStyles` stays unchanged. `plainLink` comes last and
  // wins over the caller's link style.
  if (disableAnchorClick) styles.a = { ...styles.a, ...plainLink }
  const css = styleObjectToScopedCSS(styles, id)
  const page = blockPage({ id, nonce, html: cleanHtml(html), css, width })

  const handleMessage = (text: string) => {
    const message = readMessage(text)
    if (message?.type === 'link-click') onClickLink?.(message.url)
    if (message?.type !== 'height') return
    // A content height of 40 becomes 100 on native and 120 on web. On native, a given
    // `webViewHeight` stays fixed.
    const content = Math.max(message.height, minHeight)
    // Web: the frame can't scroll, so some extra height makes up for rounding.
    if (isWeb) setHeight(content + 20)
    else if (!webViewHeight) setHeight(content)
  }

  // A transform doesn't change the layout size, so the outer view reserves the scaled area: width
  // 750 with `scaleWidth` 375 gives 0.5, and a height of 300 takes up 150.
  const scale = scaleWidth ? scaleWidth / width : 1
  return (
    <View style={{ width: width * scale, height: height * scale, overflow: 'hidden' }}>
      <View style={{ width, height, transform: [{ scale }], transformOrigin: 'left top' }}>
        <HtmlFrame page={page} width={width} height={height} onMessage={handleMessage} />
      </View>
    </View>
  )
}
