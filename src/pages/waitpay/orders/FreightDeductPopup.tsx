/*
 * Shows the delivery cost, remark and receipt of one purchase request in a sheet that its parent
 * controls through a ref. `open` stores the request and then opens the sheet, and the texts are
 * drawn from that stored request. A missing cost is shown as 0 and a missing remark as a dash.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { previewImages } from '@/components/preview/previewImages'
import { radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { WaitPayOrder } from '@/services/mallApi/types'
import { transferLocaleTextFn } from '@/utils/localeText'

export interface FreightDeductHandle {
  /** Opens the sheet for a purchase request. Without `request`, it shows the previous request again. */
  open: (request?: WaitPayOrder) => void
  /**
   * Leaves the request in place, so the content does not go blank while the sheet closes.
   */
  close: () => void
}

/** The cost of the seller's delivery to the warehouse, with the receipt. */
export function FreightDeductPopup({ ref }: { ref: Ref<FreightDeductHandle> }) {
  const sheet = useRef<PopupHandle>(null)
  const [request, setRequest] = useState<WaitPayOrder>()
  // The empty dependency list keeps one handle for the component's lifetime. This is sound because
  // the handle uses only the state setter and the `sheet` ref, which do not change, and reads
  // `sheet.current` when called.
  useImperativeHandle(
    ref,
    () => ({
      open(next) {
        // Skips the update when there is no argument. Setting undefined would clear the request
        // that is to be shown again.
        if (next) setRequest(next)
        sheet.current?.open()
      },
      close: () => sheet.current?.close(),
    }),
    [],
  )
  // A constant keeps its narrowed type inside the `onPress` callback, where
  // `request?.freightDeductLink` would count as possibly undefined again. Without a link, the
  // receipt is left out.
  const voucher = request?.freightDeductLink
  return (
    <TitledSheet ref={sheet} title={$t('WaitPay.freightDeductionVoucher')} height={tpx(400)} showCloseButton>
      <ScrollView contentContainerStyle={styles.content}>
        <Txt style={type.body}>{`${$t('WaitPay.freightDeductionAmount')}：¥${request?.freight || 0}`}</Txt>
        <Txt style={type.body}>
          {`${$t('WaitPay.freightDeductionRemark')}：${transferLocaleTextFn(request?.freightDeductRemark) || '-'}`}
        </Txt>
        {voucher ? (
          <Press
            label={$t('WaitPay.freightDeductionVoucher')}
            onPress={() => previewImages([voucher])}
            style={styles.voucher}
          >
            <Picture source={voucher} style={styles.picture} />
          </Press>
        ) : null}
      </ScrollView>
    </TitledSheet>
  )
}

const styles = StyleSheet.create({
  content: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.l },
  voucher: { alignSelf: 'center', marginTop: space.s },
  picture: { width: tpx(250), height: tpx(300), borderRadius: radius.m },
})
