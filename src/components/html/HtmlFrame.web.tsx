import { useEffect, useRef } from 'react'

import { $t } from '@/i18n/language'

import type { FrameProps } from './frameProps'

/**
 * Shows the block page in a sandboxed frame without scripts: this component measures it and handles clicks on its
 * links.
 */
export function HtmlFrame({ page, width, height, onMessage }: FrameProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const tell = useRef(onMessage)
  const watched = useRef<ResizeObserver>(undefined)
  useEffect(() => {
    tell.current = onMessage
  })
  useEffect(() => () => watched.current?.disconnect(), [])

  const watch = () => {
    const inside = frame.current?.contentDocument
    const block = inside?.body.firstElementChild
    watched.current?.disconnect()
    if (!block) return
    const report = () => tell.current(JSON.stringify({ type: 'height', height: block.scrollHeight }))
    watched.current = new ResizeObserver(report)
    watched.current.observe(block)
    inside.addEventListener('click', (event) => {
      const link = (event.target as Element).closest<HTMLAnchorElement>('a, area')
      if (!link) return
      event.preventDefault()
      tell.current(JSON.stringify({ type: 'link-click', url: link.href }))
    })
  }
  return (
    <iframe
      ref={frame}
      title={$t('actions.viewDetail')}
      srcDoc={page}
      sandbox="allow-same-origin"
      scrolling="no"
      onLoad={watch}
      style={{ display: 'block', width, height, border: 0 }}
    />
  )
}
