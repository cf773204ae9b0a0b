import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { colors } from './style'
import { ToggleIcon } from './ToggleIcon'

interface CheckCircleProps {
  ticked: boolean
  /** In design points, scaled with `tpx`. */
  size?: number
  color?: string
}

export const CheckCircle = ({ ticked, size = 20, color = colors.accent }: CheckCircleProps) => (
  <ToggleIcon
    isOn={ticked}
    on={{ source: loadImage('cycleChecked'), tint: color }}
    off={{ source: loadImage('cycleUnchecked'), tint: colors.placeholder }}
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
