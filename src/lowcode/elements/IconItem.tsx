import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { loadImage } from '@/config/images'

import { ClickArea } from '../ClickArea'
import { registered, scaled } from '../elementStyle'
import type { ElementViewProps } from '../pageDesign'

interface IconConfig {
  /** A picture that ships with the app. */
  iconType?: string
  iconSize?: number
  iconColor?: string
}

export function IconItem({ config }: ElementViewProps<IconConfig>) {
  const { iconType = '', iconSize = 24, iconColor, width, height } = config
  const size = scaled(iconSize)
  const box = registered({
    alignItems: 'center',
    justifyContent: 'center',
    ...(typeof width === 'number' && { width: tpx(width) }),
    ...(typeof height === 'number' && { height: tpx(height) }),
  })
  return (
    <ClickArea action={config.clickAction} style={box}>
      <Picture
        source={loadImage(iconType)}
        fit="contain"
        tint={iconColor}
        style={{ width: size, height: size }}
      />
    </ClickArea>
  )
}
