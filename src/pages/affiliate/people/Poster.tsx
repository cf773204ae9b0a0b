import type { Ref } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'
import QRCode from 'react-native-qrcode-svg'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { colors, radius } from '@/components/style'
import { Txt } from '@/components/Txt'

export interface PosterCode {
  link: string
  /** Whether the member has an invitation code. Without it, the QR code is left out. */
  hasCode: boolean
  caption: string
}

interface PosterProps {
  ref?: Ref<ViewInstance>
  picture?: string
  code: PosterCode
  /** Size of the box around the QR code, before scaling by `tpx`. */
  box?: [width: number, height: number]
  onImageSettled?: (isLoaded: boolean) => void
}

export const posterSize = { width: tpx(330), height: tpx(480) }

/** A poster of the shop with the member's invitation as a QR code. */
export const Poster = ({ ref, picture, code, box = [70, 70], onImageSettled }: PosterProps) => (
  <View ref={ref} collapsable={false} style={styles.poster}>
    {picture ? (
      <Picture
        captured
        source={picture}
        style={styles.picture}
        onLoad={() => onImageSettled?.(true)}
        onError={() => onImageSettled?.(false)}
      />
    ) : null}
    <View style={[styles.box, { width: tpx(box[0]), height: tpx(box[1]) }]}>
      {code.hasCode ? <QRCode value={code.link} size={tpx(52)} ecl="L" /> : null}
      <Txt numberOfLines={1} style={styles.caption}>
        {code.caption}
      </Txt>
    </View>
  </View>
)

const styles = StyleSheet.create({
  poster: { ...posterSize, borderRadius: tpx(10), overflow: 'hidden' },
  picture: { ...StyleSheet.absoluteFill },
  box: {
    position: 'absolute',
    bottom: tpx(35),
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.s,
    backgroundColor: colors.surface,
  },
  caption: { fontSize: tpx(10), lineHeight: tpx(14) },
})
