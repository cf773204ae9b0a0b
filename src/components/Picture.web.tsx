import type { CSSProperties } from 'react'
import { StyleSheet, View, type ImageURISource } from 'react-native'

import type { PictureProps } from './pictureProps'

/** Any picture. Marketplaces refuse theirs to pages that name themselves, so no referrer is sent. */
export function Picture({ source, style, fit = 'cover', tint, label, onLoad, onError }: PictureProps) {
  const address = typeof source === 'string' ? source : (source as ImageURISource | null)?.uri
  return (
    <View style={[styles.frame, style]}>
      {!address ? null : tint ? (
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
    </View>
  )
}

/** The picture as a stencil that lets the colour through. */
const shape = (address: string, fit: string, tint: string): CSSProperties => ({
  width: '100%',
  height: '100%',
  backgroundColor: tint,
  mask: `url(${JSON.stringify(address)}) center / ${fit === 'fill' ? '100% 100%' : fit} no-repeat`,
})

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } })
