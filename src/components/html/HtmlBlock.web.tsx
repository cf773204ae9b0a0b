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
// Wide pictures shrink with their block.
const picture = { maxWidth: '100%', height: 'auto' }
const font = { font: '14px/1.5 -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, sans-serif' }
// What has a transform holds what is fixed within it. Only where `contain` is not known: walking to a link that is cut off
// would push such a block aside.
const held = (id: string) =>
  `@supports not (contain: content) { #${id} { overflow: hidden; transform: translate(0) } }`
const plainLink = { pointerEvents: 'none', cursor: 'default', textDecoration: 'none' }

function stopLink(event: MouseEvent) {
  if (!(event.target as Element).closest('a, area')) return
  event.preventDefault()
  event.stopPropagation()
}

/** Where a picture of a given size does not come, browsers put a mark of their own. */
function hidePicture({ target }: SyntheticEvent) {
  if (target instanceof HTMLImageElement && !target.alt) target.style.display = 'none'
}

/** The HTML as a part of this page; its styles, and whatever it places, stay inside the block. */
export function HtmlBlock({
  html = '',
  width = defaultWidth,
  tagsStyles,
  disableAnchorClick = false,
}: HtmlProps) {
  const [id] = useState(createBlockId)
  const styles = { ...defaultStyles, ...(disableAnchorClick && { a: plainLink }), ...tagsStyles }
  // The font stands apart: a caller's own styles of the body replace only the others.
  const css =
    styleObjectToScopedCSS({ body: font, img: picture, table: { maxWidth: '100%' } }, id) +
    styleObjectToScopedCSS(styles, id) +
    held(id)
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
