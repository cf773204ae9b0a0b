import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { TogglePicture } from './TogglePicture'

interface TickBoxProps {
  ticked: boolean
  /** In points of the design. */
  size?: number
}

/** The square beside what a member agrees to. */
export const TickBox = ({ ticked, size = 18 }: TickBoxProps) => (
  <TogglePicture
    isOn={ticked}
    on={{ source: loadImage('checkboxFilled') }}
    off={{ source: loadImage('checkboxUnchecked') }}
    style={{ width: tpx(size), height: tpx(size) }}
  />
)
