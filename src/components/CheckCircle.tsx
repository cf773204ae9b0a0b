/*
 * Draws a selection mark by giving `ToggleIcon` two tinted pictures, between which `isSelected`
 * chooses. It handles no presses itself.
 */
import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { colors } from './style'
import { ToggleIcon } from './ToggleIcon'

interface CheckCircleProps {
  isSelected: boolean
  /** In design points, scaled with `tpx`. */
  size?: number
  /**
   * Tints only the selected state; the unselected circle keeps the placeholder colour.
   */
  color?: string
}

export const CheckCircle = ({ isSelected, size = 20, color = colors.accent }: CheckCircleProps) => (
  <ToggleIcon
    isOn={isSelected}
    on={{ source: loadImage('cycleChecked'), tint: color }}
    off={{ source: loadImage('cycleUnchecked'), tint: colors.placeholder }}
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
