/*
 * Opens the shared request form with a constant `kind` and, as `isPlatformFixed` isn't set, lets
 * the member choose the marketplace.
 */
import type { ScreenProps } from '@/components/screenMap'

import type { RequestFormKind } from './requestForm'
import { RequestFormScreen } from './RequestFormScreen'

const kind: RequestFormKind = {
  prefillKey: 'initManualWaitPaySubmitData',
  platform: '1',
  sendsOrderNo: true,
}

/** Purchase request for an item of any marketplace. */
export default function ManualWaitPaySubmit(props: ScreenProps<'ManualWaitPaySubmit'>) {
  return <RequestFormScreen kind={kind} {...props} />
}
