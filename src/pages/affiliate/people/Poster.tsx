import type { Ref } from 'react'
import { StyleSheet, View } from 'react-native'
import QRCode from 'react-native-qrcode-svg'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { colors, radius } from '@/components/style'
import { Txt } from '@/components/Txt'

export interface PosterCode {
  link: string
  /** Without a code there is no link worth scanning. */
  hasCode: boolean
  caption: string
}

interface PosterProps {
  ref?: Ref<View>
  picture?: string
  code: PosterCode
  /** Of the box around the code, in points of the design. */
  box?: [width: number, height: number]
  onPicture?: (isThere: boolean) => void
}

export const posterSize = { width: tpx(330), height: tpx(480) }

/** A poster of the shop with the member's own code on it. */
export const Poster = ({ ref, picture, code, box = [70, 70], onPicture }: PosterProps) => (
  <View ref={ref} collapsable={false} style={styles.poster}>
    {picture ? (
      <Picture
        captured
        source={picture}
        style={styles.picture}
        onLoad={() => onPicture?.(true)}
        onError={() => onPicture?.(false)}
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
