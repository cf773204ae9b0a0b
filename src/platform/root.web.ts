import { registerRootComponent } from 'expo'
import { flushSync } from 'react-dom'

/** Renders synchronously: otherwise responses and scripts that arrive now would be processed first. */
export const drawRoot = (Root: Parameters<typeof registerRootComponent>[0]) =>
  flushSync(() => registerRootComponent(Root))

// Browsers may restore a page from their back/forward cache, with stale data or those of another member. Hide it, and
// reload it when it returns.
window.addEventListener('pagehide', ({ persisted }) => {
  if (persisted) document.documentElement.hidden = true
})
window.addEventListener('pageshow', ({ persisted }) => {
  if (persisted) window.location.reload()
})

// iOS Safari: prevents zooming in on inputs with small text. Pinch to zoom still works there, but not in other
// browsers.
if (CSS.supports('-webkit-touch-callout', 'none'))
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'

// Browsers don't scroll to a focused element that is partly visible, such as a tab at the edge of a tab bar.
window.addEventListener('keyup', ({ key }) => {
  if (key === 'Tab') document.activeElement?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
})
