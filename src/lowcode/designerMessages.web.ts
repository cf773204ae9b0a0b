import { designerOrigin } from '@/config/site'

import { readPageDesign, type DesignerPreview } from './pageDesign'

/** Listens to the page designer, which embeds the web app as its preview and posts every change. */
export function listenToDesigner({ showPages, setSelectedPath }: DesignerPreview) {
  const hear = ({ origin, data }: MessageEvent) => {
    if (!designerOrigin || origin !== designerOrigin || typeof data !== 'string') return
    if (data.startsWith('setPagesData-*-*-')) {
      try {
        showPages(readPageDesign(JSON.parse(data.split('-*-*-')[1])) ?? [])
      } catch (error) {
        console.warn('The posted design cannot be read:', String(error))
      }
    } else if (data.startsWith('setPagesSelectIdxData-')) {
      const path = data.split('-')[1].split('x')
      console.log('setPagesSelectIdxData', path)
      setSelectedPath(path)
    }
  }
  window.addEventListener('message', hear)
  return () => window.removeEventListener('message', hear)
}
