import { useImperativeHandle, useRef, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { LoadStatus } from '@/components/LoadStatus'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { SimplePopupModal } from '@/components/overlays/SimplePopupModal'
import { radius } from '@/components/style'
import { useViewport } from '@/components/useViewport'
import type { Loaded } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import type { TbGlobalItemDetail } from '@/services/mallApi/types'

import type { Market } from '../market'
import { WillCreateOrderPanel } from '../WillCreateOrderPanel'

interface BuySheetProps {
  ref: Ref<PopupHandle>
  market: Market
  /** The item's full record; `undefined` while it is loading, even if the sheet is open already. */
  info?: TbGlobalItemDetail
  images: string[]
  isAddCart: boolean
  load: Pick<Loaded<unknown>, 'loading' | 'error' | 'reload'>
  /** Called when the goods are in the cart and the sheet has closed. */
  onAdded?: () => void
}

/** The sheet in which a member selects the options and quantity of an item. */
export function BuySheet({ ref, market, info, images, isAddCart, load, onAdded }: BuySheetProps) {
  const sheet = useRef<PopupHandle>(null)
  const { height } = useViewport()
  useImperativeHandle(ref, () => ({
    open: () => sheet.current?.open(),
    close: () => sheet.current?.close(),
  }))
  const { loading, error, reload } = load
  return (
    <SimplePopupModal
      ref={sheet}
      // In a low window, the sheet shrinks to the available height.
      height={Math.max(height - tpx(100), tpx(525))}
      borderRadius={radius.sheet}
      showCloseButton
      contentWrapperStyle={styles.sheet}
      label={info?.title}
    >
      {info?.skuList?.length ? (
        <WillCreateOrderPanel
          market={market}
          info={info}
          images={images}
          skus={info.skuList}
          isAddCart={isAddCart}
          onAddCartSuccess={() => {
            sheet.current?.close()
            onAdded?.()
          }}
        />
      ) : (
        <View style={styles.note}>
          <LoadStatus
            loading={loading}
            error={error}
            text={info ? $t('text.unCanOrderGoods') : undefined}
            onRetry={info ? undefined : reload}
          />
        </View>
      )}
    </SimplePopupModal>
  )
}

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 0, paddingTop: 0, paddingBottom: 0, overflow: 'hidden' },
  note: { paddingTop: tpx(48) },
})
