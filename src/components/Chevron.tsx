import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { Picture } from './Picture'
import { colors } from './style'

const turns = { right: '0deg', down: '90deg', left: '180deg', up: '270deg' }

interface ChevronProps {
  /** In design points, scaled with `tpx`. */
  size?: number
  color?: string
  to?: keyof typeof turns
}

/** Arrow at the end of a row that opens a screen, a section or a picker. */
export const Chevron = ({ size = 14, color = colors.textFaint, to = 'right' }: ChevronProps) => (
  <Picture
    source={loadImage('right')}
    tint={color}
    fit="contain"
    style={{ width: tpx(size), height: tpx(size), transform: [{ rotate: turns[to] }] }}
  />
)
