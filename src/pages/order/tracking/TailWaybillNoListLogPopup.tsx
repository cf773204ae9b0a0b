/*
 * Shows waybills that the caller has already loaded in a bottom sheet, one card each. The parent
 * controls it through a ref instead of props: opening stores the list in state and then opens the
 * inner sheet.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { ScrollView, StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import type { WaybillTrajectory } from '@/services/mainApi/types'

import { WaybillCard } from './WaybillCard'

export interface TrackingPopupHandle {
  /**
   * Each call replaces the waybills of the call before. Without an argument the sheet opens with
   * the text for no data.
   */
  openDialogByDetail: (waybills?: WaybillTrajectory[]) => void
  close: () => void
}

interface TailWaybillNoListLogPopupProps {
  ref?: Ref<TrackingPopupHandle>
  title?: string
}

/** Sheet with the tracking events of some waybills. */
export function TailWaybillNoListLogPopup({
  ref,
  title = $t('text.tailLogisticsTracking'),
}: TailWaybillNoListLogPopupProps) {
  // The handle of the inner sheet stays private; parents get only the two methods built below.
  const sheet = useRef<PopupHandle>(null)
  const [waybills, setWaybills] = useState<WaybillTrajectory[]>([])
  // The empty dependency list is enough because the methods use only a ref and a state setter,
  // which React keeps the same between renders. A method that reads props or state would need them
  // listed.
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
    <TitledSheet ref={sheet} title={title} height={tpx(560)} backgroundColor={colors.page} showCloseButton>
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
    </TitledSheet>
  )
}

const styles = StyleSheet.create({
  content: { gap: space.m, paddingHorizontal: space.m, paddingBottom: space.xl },
  empty: { ...type.body, paddingVertical: space.xl, textAlign: 'center', color: colors.textFaint },
})
