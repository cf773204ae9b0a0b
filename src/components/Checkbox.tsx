import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { ToggleIcon } from './ToggleIcon'

interface CheckboxProps {
  ticked: boolean
  /** In design points, scaled with `tpx`. */
  size?: number
}

/** Square icon beside terms that the member accepts. */
export const Checkbox = ({ ticked, size = 18 }: CheckboxProps) => (
  <ToggleIcon
    isOn={ticked}
    on={{ source: loadImage('checkboxFilled') }}
    off={{ source: loadImage('checkboxUnchecked') }}
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
