import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { Picture } from './Picture'
import { Txt } from './Txt'

const pictures = {
  fans: 'emptyFans',
  fans_red: 'emptyFansRed',
  goods: 'emptyGoods',
  invate: 'emptyInvate',
  order: 'emptyOrder',
  express: 'emptyExpress',
  detail: 'emptyDetail',
  content: 'emptyContent',
  addr: 'emptyAddr',
  card: 'emptyCard',
  cart: 'emptyCard',
  gray: 'emptyGray',
  default: 'emptyDefault',
}
export type EmptyIcon = keyof typeof pictures

export interface EmptyProps {
  /** Text of the placeholder. If it is empty, `children` are shown instead. */
  tipText?: string | false | null
  children?: ReactNode
  iconType?: EmptyIcon | (string & {})
  hiddenIcon?: boolean
  /** Padding as in CSS: "80px 0 0". */
  padding?: string
}

/** Parses the `padding` of page designs. Unlike in CSS, a single value only sets the top. */
function spaceAround(padding: string) {
  const [top = 0, right = 0, bottom = 0, left = 0] = padding
    .split(' ')
    .map((piece) => tpx(Number(piece.replace('px', '')) || 0))
  return { paddingTop: top, paddingRight: right, paddingBottom: bottom, paddingLeft: left || right }
}

/** Placeholder of an empty list. */
export function Empty({
  tipText = $t('text.noData'),
  children,
  iconType = 'default',
  hiddenIcon = false,
  padding = '70px 0px 0px',
}: EmptyProps) {
  const picture = Object.hasOwn(pictures, iconType) ? pictures[iconType as EmptyIcon] : pictures.default
  return (
    <View testID="empty" style={[styles.block, spaceAround(padding)]}>
      {hiddenIcon ? null : <Picture source={loadImage(picture)} fit="contain" style={styles.picture} />}
      {tipText ? <Txt style={styles.text}>{tipText}</Txt> : children}
    </View>
  )
}

const styles = StyleSheet.create({
  block: { alignItems: 'center', justifyContent: 'center' },
  picture: { width: tpx(175), height: tpx(130), marginTop: tpx(25), marginBottom: tpx(20) },
  text: {
    marginBottom: tpx(25),
    textAlign: 'center',
    fontSize: tpx(15),
    lineHeight: tpx(30),
    fontWeight: '400',
    color: '#ccc',
    // iOS only: browsers without this font would fall back to one with serifs.
    ...(Platform.OS === 'ios' && { fontFamily: 'PingFangSC-Regular' }),
  },
})
