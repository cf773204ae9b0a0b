/*
 * Shows one image in a box with rounded corners, taking it from the page's data if `bindDataKey`
 * leads to a value and from `src` otherwise. Without either, the box stays empty but keeps its
 * size and action.
 */
import { StyleSheet } from 'react-native'

import { Picture } from '@/components/Picture'
import { getBindDataStringByKey } from '@/utils/pageBind'

import { ClickArea } from '../ClickArea'
import { cornerStyle, safeStyle, scaled } from '../elementStyle'
import type { ElementViewProps } from '../pageDesign'

interface ImageConfig {
  src?: string
  /** Path in the page's data. Its value replaces `src`. */
  bindDataKey?: string
  fit?: 'fill' | 'contain' | 'cover'
}

/**
 * Takes the padding off the configured size: 300 with paddings of 10 and 20 gives 270. A size that
 * is zero, missing or not numeric becomes 200, with no padding taken off.
 */
const innerSize = (size: unknown, before = 0, after = 0) =>
  scaled(Number(size) ? Number(size) - Number(before) - Number(after) : 200)

export function ImageItem({ config, bindData }: ElementViewProps<ImageConfig>) {
  const { src, bindDataKey, padding, fit = 'cover' } = config
  const source = (bindDataKey && getBindDataStringByKey(bindData, bindDataKey)) || src
  const box = safeStyle({
    width: innerSize(config.width, padding?.left, padding?.right),
    height: innerSize(config.height, padding?.top, padding?.bottom),
    overflow: 'hidden',
    ...cornerStyle(config.radius),
  })
  return (
    <ClickArea action={config.clickAction} pressedOpacity={0.7} style={box}>
      {source ? <Picture key={source} source={String(source)} fit={fit} style={styles.picture} /> : null}
    </ClickArea>
  )
}

const styles = StyleSheet.create({ picture: { width: '100%', height: '100%' } })
