import { useEffect, useEffectEvent, useState, useSyncExternalStore, type CSSProperties } from 'react'
import { StyleSheet, type ImageURISource } from 'react-native'

import { createState } from '@/base/listeners'

import { Box } from './Box'
import type { PictureProps } from './pictureProps'

/** Sends no referrer: marketplaces block their images on other sites. */
export function Picture(props: PictureProps) {
  const { source, style, fit = 'cover', tint, captured, label, onLoad, onError } = props
  const address = typeof source === 'string' ? source : (source as ImageURISource | null)?.uri
  return (
    <Box style={[styles.frame, style]}>
      {!address ? null : captured && !tint ? (
        <CapturedPicture {...props} address={address} fit={fit} />
      ) : tint ? (
        <Stencil {...{ address, fit, tint, label }} />
      ) : (
        <img
          src={address}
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
            const askAgain = () => currentTarget.setAttribute('src', currentTarget.src)
            window.addEventListener('online', askAgain, { once: true })
          }}
        />
      )}
    </Box>
  )
}

/** Downloads an image into a blob URL. Rejects if its host sends no CORS headers. */
async function copyOf(address: string, signal: AbortSignal) {
  const reply = await fetch(address, { signal, referrerPolicy: 'no-referrer' })
  if (!reply.ok) throw new Error(`The picture did not load: ${reply.status}`)
  const picture = new Image()
  picture.src = URL.createObjectURL(await reply.blob())
  await picture.decode()
  return picture
}

/**
 * Image on a screen that is saved as a picture. The capture distorts cropped `<img>` elements, but not backgrounds, and
 * leaves out images without CORS headers.
 */
function CapturedPicture({ address, fit, label, onLoad, onError }: PictureProps & { address: string }) {
  const [copy, setCopy] = useState<string>()
  const tell = useEffectEvent((picture?: HTMLImageElement) => {
    // Without CORS headers the image is at least shown on the screen.
    setCopy(picture?.src ?? address)
    if (picture) onLoad?.({ width: picture.naturalWidth, height: picture.naturalHeight })
    else onError?.()
  })
  useEffect(() => {
    const leaving = new AbortController()
    const loading = copyOf(address, leaving.signal)
    loading.then(
      (picture) => !leaving.signal.aborted && tell(picture),
      () => !leaving.signal.aborted && tell(),
    )
    return () => {
      leaving.abort()
      loading.then(({ src }) => URL.revokeObjectURL(src)).catch(() => {})
    }
  }, [address])
  const background =
    copy && `url(${JSON.stringify(copy)}) center / ${fit === 'fill' ? '100% 100%' : fit} no-repeat`
  return <div role={label ? 'img' : undefined} aria-label={label} style={{ ...full, background }} />
}

const full: CSSProperties = { width: '100%', height: '100%' }

const contrast = window.matchMedia?.('(forced-colors: active)')
const system = createState({ returns: 0, hasContrast: contrast?.matches })
window.addEventListener('online', () => system.patch({ returns: system.state.returns + 1 }))
contrast?.addEventListener?.('change', ({ matches }) => system.patch({ hasContrast: matches }))

interface StencilProps {
  address: string
  fit: string
  tint: string
  label?: string
}

/** Renders the image as a CSS mask, filled with a colour. */
function Stencil({ address, fit, tint, label }: StencilProps) {
  // A mask that fails to load fires no event: all are loaded again, as new elements, when the browser is back online.
  const { returns, hasContrast } = useSyncExternalStore(system.subscribe, system.get)
  // Some older browsers only load it again if the URL differs.
  const source = returns ? `${address}#${returns}` : address
  const mask = `url(${JSON.stringify(source)}) center / ${fit === 'fill' ? '100% 100%' : fit} no-repeat`
  return (
    <div
      key={returns}
      role={label ? 'img' : undefined}
      aria-label={label}
      // High-contrast themes would fill the shape with the background colour. The prefixed property works in all
      // browsers.
      style={{ ...full, backgroundColor: hasContrast ? 'CanvasText' : tint, WebkitMask: mask }}
    />
  )
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } })
