import { useEffect, useEffectEvent, useRef } from 'react'

import type { FrameProps } from './frameProps'

/** The block page in a frame without an origin: it reaches neither the member's storage nor this page. */
export function HtmlFrame({ page, width, height, onMessage }: FrameProps) {
  const frame = useRef<HTMLIFrameElement>(null)
  const hear = useEffectEvent(({ source, data }: MessageEvent) => {
    if (source && source === frame.current?.contentWindow) onMessage(data)
  })
  useEffect(() => {
    const listener = (event: MessageEvent) => hear(event)
    window.addEventListener('message', listener)
    return () => window.removeEventListener('message', listener)
  }, [])
  return (
    <iframe
      ref={frame}
      srcDoc={page}
      sandbox="allow-scripts"
      scrolling="no"
      style={{ display: 'block', width, height, border: 0 }}
    />
  )
}
