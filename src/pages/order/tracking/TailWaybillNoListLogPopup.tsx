import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { SimplePopupModal } from '@/components/overlays/SimplePopupModal'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { WaybillTrajectory } from '@/services/mainApi/types'

import { WaybillCard } from './WaybillCard'

export interface TrackingPopupHandle {
  openDialogByDetail: (waybills?: WaybillTrajectory[]) => void
  close: () => void
}

interface TailWaybillNoListLogPopupProps {
  ref?: Ref<TrackingPopupHandle>
  title?: string
}

/** All events of the waybills that it is opened with. */
export function TailWaybillNoListLogPopup({
  ref,
  title = $t('text.tailLogisticsTracking'),
}: TailWaybillNoListLogPopupProps) {
  const sheet = useRef<PopupHandle>(null)
  const [waybills, setWaybills] = useState<WaybillTrajectory[]>([])
  useImperativeHandle(
    ref,
    () => ({
      openDialogByDetail(next = []) {
        setWaybills(next)
        sheet.current?.open()
      },
      close: () => sheet.current?.close(),
    }),
    [],
  )
  return (
    <SimplePopupModal
      ref={sheet}
      label={title}
      height={tpx(560)}
      borderRadius={radius.sheet}
      backgroundColor={colors.page}
      contentWrapperStyle={styles.sheet}
      showCloseButton
    >
      <Txt role="heading" style={styles.title}>
        {title}
      </Txt>
      <ScrollView contentContainerStyle={styles.content}>
        {waybills.length ? null : <Txt style={styles.empty}>{$t('text.noData')}</Txt>}
        {waybills.map((waybill, index) => (
          <WaybillCard
            key={index}
            waybill={waybill}
            label={$t('common.expressNumber')}
            emptyText={$t('common.empty')}
          />
        ))}
      </ScrollView>
    </SimplePopupModal>
  )
}

const styles = StyleSheet.create({
  sheet: { paddingTop: 0, paddingHorizontal: 0 },
  title: { ...type.subtitle, paddingVertical: space.l, paddingHorizontal: tpx(48), textAlign: 'center' },
  content: { gap: space.m, paddingHorizontal: space.m, paddingBottom: space.xl },
  empty: { ...type.body, paddingVertical: space.xl, textAlign: 'center', color: colors.textFaint },
})
