import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { Picture } from './Picture'
import { colors } from './style'

interface TickMarkProps {
  ticked: boolean
  /** In points of the design. */
  size?: number
  color?: string
}

/** The circle that shows whether something is chosen. */
export const TickMark = ({ ticked, size = 20, color = colors.accent }: TickMarkProps) => (
  <Picture
    source={loadImage(ticked ? 'cycleChecked' : 'cycleUnchecked')}
    tint={ticked ? color : colors.placeholder}
    fit="contain"
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
