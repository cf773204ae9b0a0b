import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { ToggleIcon } from './ToggleIcon'

interface CheckboxProps {
  isSelected: boolean
  /** In design points, scaled with `tpx`. */
  size?: number
}

/** Square icon beside terms that the member accepts. */
export const Checkbox = ({ isSelected, size = 18 }: CheckboxProps) => (
  <ToggleIcon
    isOn={isSelected}
    on={{ source: loadImage('checkboxFilled') }}
    off={{ source: loadImage('checkboxUnchecked') }}
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
