import { registerRootComponent } from 'expo'
import { flushSync } from 'react-dom'

/** Draws at once: replies and scripts that come in now would go first otherwise. */
export const drawRoot = (Root: Parameters<typeof registerRootComponent>[0]) =>
  flushSync(() => registerRootComponent(Root))

// Browsers may keep a page that is left, and Back brings it as it stood: with the figures of who was signed in then, and
// whatever it was waiting for. It is loaded anew, unseen.
window.addEventListener('pagehide', ({ persisted }) => {
  if (persisted) document.documentElement.hidden = true
})
window.addEventListener('pageshow', ({ persisted }) => {
  if (persisted) window.location.reload()
})

// iPhones and iPads enlarge the page at every field with small letters, and leave it so. There people can zoom all the
// same; elsewhere this would keep them from it.
if (CSS.supports('-webkit-touch-callout', 'none'))
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'

// Browsers are content when a part of what takes the focus can be seen, if only its edge in a row of tabs.
window.addEventListener('keyup', ({ key }) => {
  if (key === 'Tab') document.activeElement?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
})
