import { useState, type MouseEvent, type SyntheticEvent } from 'react'

import { createBlockId } from './blockId'
import { cleanHtml } from './cleanHtml'
import { normalizeHtmlImages } from './htmlImages'
import { defaultWidth, type HtmlProps, type TagsStyles } from './htmlProps'
import { styleObjectToScopedCSS } from './styleObjectToScopedCSS'

const defaultStyles: TagsStyles = {
  body: { whiteSpace: 'normal', color: '#333' },
  p: { marginTop: '5px', marginBottom: '5px' },
  '*': { color: '#333' },
}
// Wide images shrink to the width of the block.
const picture = { maxWidth: '100%', height: 'auto' }
const font = { font: '14px/1.5 -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, sans-serif' }
// Browsers without `contain`: a transform keeps fixed elements inside the block.
const containFallback = (id: string) =>
  `@supports not (contain: content) { #${id} { overflow: hidden; transform: translate(0) } }`
const plainLink = { pointerEvents: 'none', cursor: 'default', textDecoration: 'none' }

function stopLink(event: MouseEvent) {
  if (!(event.target as Element).closest('a, area')) return
  event.preventDefault()
  event.stopPropagation()
}

/** Hides the browser's icon for broken images. */
function hidePicture({ target }: SyntheticEvent) {
  if (target instanceof HTMLImageElement && !target.alt) target.style.display = 'none'
}

/** Renders the HTML as part of the app's document. Its styles and elements can't leave the block. */
export function HtmlBlock({
  html = '',
  width = defaultWidth,
  tagsStyles,
  disableAnchorClick = false,
}: HtmlProps) {
  const [id] = useState(createBlockId)
  const styles = { ...defaultStyles, ...(disableAnchorClick && { a: plainLink }), ...tagsStyles }
  // The basic styles are separate from `styles`, since a caller's own `body` entry would replace them.
  const css =
    styleObjectToScopedCSS({ body: font, img: picture, table: { maxWidth: '100%' } }, id) +
    styleObjectToScopedCSS(styles, id) +
    containFallback(id)
  const content = `<style>${css}</style>` + cleanHtml(normalizeHtmlImages(html), ['style'])
  return (
    <div
      id={id}
      style={{ width, contain: 'content', overflowWrap: 'break-word' }}
      onClickCapture={disableAnchorClick ? stopLink : undefined}
      onErrorCapture={hidePicture}
      dangerouslySetInnerHTML={{ __html: content }}
    />
  )
}
