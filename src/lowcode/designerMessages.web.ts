/*
 * Turns the designer's string messages into calls of the preview's callbacks: a posted design goes
 * to `showPages`, a selection to `setSelectedPath`. Listening goes on until the caller runs the
 * returned function.
 */
import { designerOrigin } from '@/config/site'

import { normalizePageDesign, type DesignerPreview } from './pageDesign'

/** Listens to the page designer, which embeds the web app as its preview and posts every change. */
export function listenToDesigner({ showPages, setSelectedPath }: DesignerPreview) {
  const handleMessage = ({ origin, data }: MessageEvent) => {
    if (!designerOrigin || origin !== designerOrigin || typeof data !== 'string') return
    if (data.startsWith('setPagesData-*-*-')) {
      try {
        showPages(normalizePageDesign(JSON.parse(data.split('-*-*-')[1])) ?? [])
      } catch (error) {
        console.warn('The posted design cannot be read:', String(error))
      }
    } else if (data.startsWith('setPagesSelectIdxData-')) {
      // `setPagesSelectIdxData-0x2` gives the path `['0', '2']`, whose parts stay strings.
      const path = data.split('-')[1].split('x')
      console.log('setPagesSelectIdxData', path)
      setSelectedPath(path)
    }
  }
  window.addEventListener('message', handleMessage)
  return () => window.removeEventListener('message', handleMessage)
}
