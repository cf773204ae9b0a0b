import type { ScreenProps } from '@/components/screenMap'

import { XfishGoodsImport } from '../items/XfishGoodsImport'
import type { RequestFormKind } from './requestForm'
import { RequestFormScreen } from './RequestFormScreen'

const kind: RequestFormKind = {
  prefillKey: 'initXfishWaitPaySubmitData',
  platform: '6',
  sendsOrderNo: false,
}

/** Purchase request for a Goofish item. The form can load the item from its link. */
export default function XfishWaitPaySubmit(props: ScreenProps<'XfishWaitPaySubmit'>) {
  return (
    <RequestFormScreen
      kind={kind}
      isPlatformFixed
      listParams={{ platformType: '6' }}
      renderImport={(form) => <XfishGoodsImport onGoodsDataExtracted={form.setGoods} />}
      {...props}
    />
  )
}
