import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { ToggleIcon } from './ToggleIcon'

interface CheckboxProps {
  ticked: boolean
  /** In points of the design. */
  size?: number
}

/** The square beside what a member agrees to. */
export const Checkbox = ({ ticked, size = 18 }: CheckboxProps) => (
  <ToggleIcon
    isOn={ticked}
    on={{ source: loadImage('checkboxFilled') }}
    off={{ source: loadImage('checkboxUnchecked') }}
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
