/*
 * Shows a page in an iframe and reports its height and link clicks as JSON text, the same messages
 * that the native page script posts, so the owner needs only one handler.
 */
import { useEffect, useRef } from 'react'

import { $t } from '@/i18n/language'

import type { FrameProps } from './frameProps'

/**
 * Shows the document of `blockPage` in a sandboxed frame without scripts. This component measures the content and
 * handles clicks on links.
 */
export function HtmlFrame({ page, width, height, onMessage }: FrameProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  // The observer and the click listener outlive a render, so they read the newest callback from
  // here.
  const latestOnMessage = useRef(onMessage)
  const observer = useRef<ResizeObserver>(undefined)
  useEffect(() => {
    latestOnMessage.current = onMessage
  })
  useEffect(() => () => observer.current?.disconnect(), [])

  // Runs after each load, since a changed `page` brings a new document with a new block and no
  // listeners.
  const observeContent = () => {
    // Readable only because the sandbox has `allow-same-origin`.
    const frameDocument = frame.current?.contentDocument
    const block = frameDocument?.body.firstElementChild
    observer.current?.disconnect()
    if (!block) return
    const report = () =>
      latestOnMessage.current(JSON.stringify({ type: 'height', height: block.scrollHeight }))
    // An observer also reports once when it starts to observe, which delivers the first height.
    observer.current = new ResizeObserver(report)
    observer.current.observe(block)
    frameDocument.addEventListener('click', (event) => {
      const link = (event.target as Element).closest<HTMLAnchorElement>('a, area')
      if (!link) return
      event.preventDefault()
      latestOnMessage.current(JSON.stringify({ type: 'link-click', url: link.href }))
    })
  }
  return (
    <iframe
      ref={frame}
      title={$t('actions.viewDetail')}
      srcDoc={page}
      sandbox="allow-same-origin"
      scrolling="no"
      onLoad={observeContent}
      style={{ display: 'block', width, height, border: 0 }}
    />
  )
}
