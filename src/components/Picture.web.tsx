import { useEffect, useEffectEvent, useState, type CSSProperties } from 'react'
import { StyleSheet, type ImageURISource } from 'react-native'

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
        <div role={label ? 'img' : undefined} aria-label={label} style={shape(address, fit, tint)} />
      ) : (
        <img
          src={address}
          alt={label ?? ''}
          referrerPolicy="no-referrer"
          decoding="async"
          draggable={false}
          style={{ display: 'block', width: '100%', height: '100%', objectFit: fit }}
          onLoad={
            onLoad &&
            (({ currentTarget }) =>
              onLoad({ width: currentTarget.naturalWidth, height: currentTarget.naturalHeight }))
          }
          onError={onError}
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

/** The picture as a stencil that lets the colour through. */
const shape = (address: string, fit: string, tint: string): CSSProperties => ({
  ...full,
  backgroundColor: tint,
  mask: `url(${JSON.stringify(address)}) center / ${fit === 'fill' ? '100% 100%' : fit} no-repeat`,
})

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } })
