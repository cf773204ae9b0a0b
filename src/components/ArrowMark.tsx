import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { Picture } from './Picture'
import { colors } from './style'

interface ArrowMarkProps {
  /** In points of the design. */
  size?: number
  color?: string
}

/** At the end of a row that leads on. */
export const ArrowMark = ({ size = 14, color = colors.textFaint }: ArrowMarkProps) => (
  <Picture
    source={loadImage('right')}
    tint={color}
    fit="contain"
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
