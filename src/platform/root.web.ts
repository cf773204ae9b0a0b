import { registerRootComponent } from 'expo'
import { flushSync } from 'react-dom'

/** Renders the app synchronously, before the browser processes responses and scripts that have just arrived. */
export const renderRoot = (Root: Parameters<typeof registerRootComponent>[0]) =>
  flushSync(() => registerRootComponent(Root))

// Browsers may restore the app from their back/forward cache, with stale data or those of another member.
// The app is therefore hidden when it is left, and reloaded when it is restored.
window.addEventListener('pagehide', ({ persisted }) => {
  if (persisted) document.documentElement.hidden = true
})
window.addEventListener('pageshow', ({ persisted }) => {
  if (persisted) window.location.reload()
})

// iOS Safari: prevents zooming in on inputs with small text. Other browsers would also block pinch to zoom.
if (CSS.supports('-webkit-touch-callout', 'none'))
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'

// Browsers don't scroll to a focused element that is partly visible, such as a tab at the edge of a tab bar.
window.addEventListener('keyup', ({ key }) => {
  if (key === 'Tab') document.activeElement?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
})
