/*
 * Adds a centred heading to `SimplePopupModal` and passes the other props through, including
 * `ref`, by which the sheet is opened. The title is also the screen reader label unless `label` is
 * given.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'

import { radius, space, type } from '../style'
import { Txt } from '../Txt'
import { SimplePopupModal, type SimplePopupModalProps } from './SimplePopupModal'

/**
 * `contentWrapperStyle` is left out because the sheet sets it itself; passed along in `...sheet`,
 * it would replace that style.
 */
export interface TitledSheetProps extends Omit<SimplePopupModalProps, 'contentWrapperStyle'> {
  title?: string
}

/** Bottom sheet with a title. Its content gets the full width. */
export function TitledSheet({
  title,
  label = title,
  borderRadius = radius.sheet,
  showCloseButton,
  children,
  ...sheet
}: TitledSheetProps) {
  // A close button alone also gets the title row, which keeps the content below the button.
  return (
    <SimplePopupModal
      label={label}
      borderRadius={borderRadius}
      showCloseButton={showCloseButton}
      contentWrapperStyle={styles.sheet}
      {...sheet}
    >
      {title || showCloseButton ? (
        <View style={styles.title}>
          <Txt role="heading" numberOfLines={2} style={styles.titleText}>
            {title}
          </Txt>
        </View>
      ) : null}
      {children}
    </SimplePopupModal>
  )
}

/**
 * `sheet` leaves `paddingBottom` alone, so the safe area stays free.
 */
const styles = StyleSheet.create({
  sheet: { paddingHorizontal: 0, paddingTop: space.s },
  // Leaves space for the close button.
  title: { paddingVertical: space.m, paddingHorizontal: tpx(48) },
  titleText: { ...type.subtitle, textAlign: 'center' },
})
