import { useEffect, useEffectEvent, useState, useSyncExternalStore, type CSSProperties } from 'react'
import { StyleSheet, type ImageURISource } from 'react-native'

import { createState } from '@/base/listeners'

import { Box } from './Box'
import type { PictureProps } from './pictureProps'

/** Requests images without a referrer: marketplaces reject requests from other sites. */
export function Picture(props: PictureProps) {
  const { source, style, fit = 'cover', tint, captured, label, onLoad, onError } = props
  const url = typeof source === 'string' ? source : (source as ImageURISource | null)?.uri
  return (
    <Box style={[styles.frame, style]}>
      {!url ? null : captured && !tint ? (
        <CapturedPicture {...props} url={url} fit={fit} />
      ) : tint ? (
        <TintedPicture {...{ url, fit, tint, label }} />
      ) : (
        <img
          src={url}
          alt={label ?? ''}
          referrerPolicy="no-referrer"
          decoding="async"
          draggable={false}
          style={{ display: 'block', width: '100%', height: '100%', objectFit: fit }}
          onLoad={({ currentTarget }) => {
            currentTarget.style.opacity = ''
            onLoad?.({ width: currentTarget.naturalWidth, height: currentTarget.naturalHeight })
          }}
          onError={({ currentTarget }) => {
            // Hides the browser's icon for broken images.
            currentTarget.style.opacity = '0'
            if (navigator.onLine) return onError?.()
            const reload = () => currentTarget.setAttribute('src', currentTarget.src)
            window.addEventListener('online', reload, { once: true })
          }}
        />
      )}
    </Box>
  )
}

/** Downloads an image into a blob URL. Rejects if its host sends no CORS headers. */
async function downloadImage(url: string, signal: AbortSignal) {
  const response = await fetch(url, { signal, referrerPolicy: 'no-referrer' })
  if (!response.ok) throw new Error(`The image failed to load: ${response.status}`)
  const picture = new Image()
  picture.src = URL.createObjectURL(await response.blob())
  await picture.decode()
  return picture
}

/**
 * Image in a view that is saved as a picture. The capture distorts cropped `<img>` elements, but not background images,
 * and leaves out images without CORS headers.
 */
function CapturedPicture({ url, fit, label, onLoad, onError }: PictureProps & { url: string }) {
  const [shownUrl, setShownUrl] = useState<string>()
  const finish = useEffectEvent((picture?: HTMLImageElement) => {
    // An image without CORS headers can't be captured, but it is still shown on the screen.
    setShownUrl(picture?.src ?? url)
    if (picture) onLoad?.({ width: picture.naturalWidth, height: picture.naturalHeight })
    else onError?.()
  })
  useEffect(() => {
    const controller = new AbortController()
    const loading = downloadImage(url, controller.signal)
    loading.then(
      (picture) => !controller.signal.aborted && finish(picture),
      () => !controller.signal.aborted && finish(),
    )
    return () => {
      controller.abort()
      loading.then(({ src }) => URL.revokeObjectURL(src)).catch(() => {})
    }
  }, [url])
  const background =
    shownUrl && `url(${JSON.stringify(shownUrl)}) center / ${fit === 'fill' ? '100% 100%' : fit} no-repeat`
  return <div role={label ? 'img' : undefined} aria-label={label} style={{ ...full, background }} />
}

const full: CSSProperties = { width: '100%', height: '100%' }

const forcedColors = window.matchMedia?.('(forced-colors: active)')
const environment = createState({ onlineCount: 0, hasForcedColors: forcedColors?.matches })
window.addEventListener('online', () => environment.patch({ onlineCount: environment.state.onlineCount + 1 }))
forcedColors?.addEventListener?.('change', ({ matches }) => environment.patch({ hasForcedColors: matches }))

interface TintedPictureProps {
  url: string
  fit: string
  tint: string
  label?: string
}

/** Renders the image as a CSS mask, filled with a colour. */
function TintedPicture({ url, fit, tint, label }: TintedPictureProps) {
  // A mask that fails to load fires no event. So all masks are loaded again when the browser is back online.
  const { onlineCount, hasForcedColors } = useSyncExternalStore(environment.subscribe, environment.get)
  // Some older browsers load a failed mask again only if its URL differs.
  const source = onlineCount ? `${url}#${onlineCount}` : url
  const mask = `url(${JSON.stringify(source)}) center / ${fit === 'fill' ? '100% 100%' : fit} no-repeat`
  return (
    <div
      key={onlineCount}
      role={label ? 'img' : undefined}
      aria-label={label}
      // High-contrast themes would fill the shape with the background colour, so it gets the text colour.
      style={{ ...full, backgroundColor: hasForcedColors ? 'CanvasText' : tint, WebkitMask: mask }}
    />
  )
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } })
