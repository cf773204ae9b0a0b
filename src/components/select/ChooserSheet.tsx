import type { ReactNode, Ref } from 'react'
import { StyleSheet, type DimensionValue } from 'react-native'

import { tpx } from '@/base/scale'

import type { PopupHandle } from '../overlays/popupHandle'
import { SimplePopupModal } from '../overlays/SimplePopupModal'
import { radius, space, type } from '../style'
import { Txt } from '../Txt'

export interface ChooserSheetProps {
  ref?: Ref<PopupHandle>
  height: DimensionValue
  borderRadius?: number
  title?: string
  /** What a screen reader says on entering a sheet without a title. */
  label?: string
  showCloseButton?: boolean
  /** After each closing by the member. */
  onRequestClose?: () => void
  children: ReactNode
}

/** The bottom sheet of all choosers: its rows reach from edge to edge. */
export function ChooserSheet({
  ref,
  height,
  borderRadius = radius.sheet,
  title,
  label = title,
  showCloseButton = false,
  onRequestClose,
  children,
}: ChooserSheetProps) {
  return (
    <SimplePopupModal
      ref={ref}
      label={label}
      height={height}
      borderRadius={borderRadius}
      showCloseButton={showCloseButton}
      onRequestClose={onRequestClose}
      contentWrapperStyle={styles.sheet}
    >
      {title || showCloseButton ? (
        <Txt role="heading" numberOfLines={1} style={styles.title}>
          {title}
        </Txt>
      ) : null}
      {children}
    </SimplePopupModal>
  )
}

const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 0, paddingTop: space.s },
  // The closing cross stands at its end.
  title: { ...type.subtitle, paddingVertical: space.m, paddingHorizontal: tpx(48), textAlign: 'center' },
})
