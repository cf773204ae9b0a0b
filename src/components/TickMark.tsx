import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { colors } from './style'
import { TogglePicture } from './TogglePicture'

interface TickMarkProps {
  ticked: boolean
  /** In points of the design. */
  size?: number
  color?: string
}

/** The circle that shows whether something is chosen. */
export const TickMark = ({ ticked, size = 20, color = colors.accent }: TickMarkProps) => (
  <TogglePicture
    isOn={ticked}
    on={{ source: loadImage('cycleChecked'), tint: color }}
    off={{ source: loadImage('cycleUnchecked'), tint: colors.placeholder }}
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
