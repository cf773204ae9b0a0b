/*
 * Draws an image of the app as a tinted square icon. It is wrapped in a click area only if the
 * design sets a numeric width or height or an enabled action; otherwise the bare picture is
 * returned.
 */
import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { loadImage } from '@/config/images'
import { checkClickActionIsAnbled } from '@/utils/linkAction'

import { ClickArea } from '../ClickArea'
import { safeStyle, scaled } from '../elementStyle'
import type { ElementViewProps } from '../pageDesign'

interface IconConfig {
  /** Name of an image that ships with the app. */
  iconType?: string
  /** Designs may contain an empty string instead of a size. */
  iconSize?: number | ''
  iconColor?: string
}

export function IconItem({ config }: ElementViewProps<IconConfig>) {
  const { iconType = '', iconSize = 24, iconColor, width, height } = config
  // The default above replaces only `undefined`, so the empty string needs its own check.
  const size = scaled(iconSize === '' ? 24 : iconSize)
  const icon = (
    <Picture
      source={loadImage(iconType)}
      fit="contain"
      tint={iconColor}
      style={safeStyle({ width: size, height: size, alignSelf: 'center' })}
    />
  )
  const hasWidth = typeof width === 'number'
  const hasHeight = typeof height === 'number'
  if (!hasWidth && !hasHeight && !checkClickActionIsAnbled(config.clickAction)) return icon

  // Only configured sides are set. With a width of 80 and no height, the box is 80 wide, as high
  // as the icon, and the icon is centred in it.
  const box = safeStyle({
    justifyContent: 'center',
    ...(hasWidth && { width: tpx(width) }),
    ...(hasHeight && { height: tpx(height) }),
  })
  return (
    <ClickArea action={config.clickAction} style={box}>
      {icon}
    </ClickArea>
  )
}
