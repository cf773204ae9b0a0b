import { useEffect, useEffectEvent, useState, useSyncExternalStore, type CSSProperties } from 'react'
import { StyleSheet, type ImageURISource } from 'react-native'

import { createState } from '@/base/listeners'

import { Box } from './Box'
import type { PictureProps } from './pictureProps'

/** Any picture. Marketplaces refuse theirs to pages that name themselves, so no referrer is sent. */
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
            // Browsers put a mark of their own in its place.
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

/** A copy of a picture that the page may read, and its size. Hosts that allow no page to read theirs make it fail. */
async function copyOf(address: string, signal: AbortSignal) {
  const reply = await fetch(address, { signal, referrerPolicy: 'no-referrer' })
  if (!reply.ok) throw new Error(`The picture did not load: ${reply.status}`)
  const picture = new Image()
  picture.src = URL.createObjectURL(await reply.blob())
  await picture.decode()
  return picture
}

/** A capture squeezes pictures that are cropped, but not backgrounds, and it draws only what the page may read. */
function CapturedPicture({ address, fit, label, onLoad, onError }: PictureProps & { address: string }) {
  const [copy, setCopy] = useState<string>()
  const tell = useEffectEvent((picture?: HTMLImageElement) => {
    // What may not be read can still be seen.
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

/** The picture as a stencil that lets the colour through. */
function Stencil({ address, fit, tint, label }: StencilProps) {
  // Nobody hears of a stencil that did not come. Another element asks for it again; what is there shows at once.
  const { returns, hasContrast } = useSyncExternalStore(system.subscribe, system.get)
  // Some older browsers ask only for what has another address.
  const source = returns ? `${address}#${returns}` : address
  const mask = `url(${JSON.stringify(source)}) center / ${fit === 'fill' ? '100% 100%' : fit} no-repeat`
  return (
    <div
      key={returns}
      role={label ? 'img' : undefined}
      aria-label={label}
      // A contrast theme would paint the shape in the colour of the ground. All browsers know the mask by its older name.
      style={{ ...full, backgroundColor: hasContrast ? 'CanvasText' : tint, WebkitMask: mask }}
    />
  )
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } })
