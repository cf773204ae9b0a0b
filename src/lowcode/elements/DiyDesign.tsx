import { Txt } from '@/components/Txt'

import { CustomerLayout } from '../CustomerLayout'
import type { ElementViewProps } from '../pageDesign'

/** A custom layout as an element of a page. */
export function DiyDesign({
  config,
  disabled,
}: ElementViewProps<{ id?: string | number; staticData?: string }>) {
  const { id, staticData } = config
  return id ? (
    <CustomerLayout key={id} id={id} setPagesStr={staticData} disabled={disabled} />
  ) : (
    <Txt>请在后台选好设计组件</Txt>
  )
}
