/*
 * Lets the member enter a price range in a panel at the bottom of the screen. The parent opens it
 * through the ref and learns the result through `onConfirm` or `onClear`; both buttons also close
 * the panel. The typed prices are kept here as a draft, separate from the parent's filters, until
 * they are confirmed.
 */
import { useImperativeHandle, useState, type Ref } from 'react'
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import { StickyFooter } from '@/components/StickyFooter'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useOnValueChange } from '@/components/useOnValueChange'
import { $t } from '@/i18n/language'

export interface PriceFilterPanelProps {
  ref?: Ref<PopupHandle>
  initialMinPrice?: string
  initialMaxPrice?: string
  /** Called with the minimum and the maximum price, as the member typed them. */
  onConfirm?: (minPrice: string, maxPrice: string) => void
  onClear?: () => void
}

/** Panel for a price range. It isn't modal: the screen behind it stays usable. */
export function PriceFilterPanel({
  ref,
  initialMinPrice = '',
  initialMaxPrice = '',
  onConfirm,
  onClear,
}: PriceFilterPanelProps) {
  // Being closed just means rendering nothing. The component stays mounted, so the draft prices
  // outlast closing.
  const [isOpen, setOpen] = useState(false)
  const [minPrice, setMinPrice] = useState(initialMinPrice)
  const [maxPrice, setMaxPrice] = useState(initialMaxPrice)
  // `useState` reads the initial prices on the first render alone. Later changes by the parent,
  // such as a reset of its filters, have to be copied into the draft here.
  useOnValueChange([initialMinPrice, initialMaxPrice], ([min, max]) => {
    setMinPrice(min)
    setMaxPrice(max)
  })
  // The empty dependencies are sufficient because React never changes `setOpen`.
  useImperativeHandle(ref, () => ({ open: () => setOpen(true), close: () => setOpen(false) }), [])
  // Has to stay below the hooks, which must run in the same order whether the panel is open or
  // not.
  if (!isOpen) return null

  // Empties the draft itself rather than relying on the parent. If prices were typed but not
  // confirmed, the initial prices are still empty and don't change, so nothing else would remove
  // them.
  const clear = () => {
    setMinPrice('')
    setMaxPrice('')
    onClear?.()
    setOpen(false)
  }
  const confirm = () => {
    onConfirm?.(minPrice, maxPrice)
    setOpen(false)
  }
  // A plain function, not a component. A component defined in here would be a new type with each
  // render, so the input would be mounted again and lose the focus after every typed character.
  const field = (text: string, onChangeText: (text: string) => void, placeholder: string) => (
    <TxtInput
      value={text}
      onChangeText={onChangeText}
      placeholder={placeholder}
      keyboardType="numeric"
      style={styles.field}
    />
  )
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.wrapper}>
      <StickyFooter style={styles.panel}>
        <Txt role="heading" style={styles.title}>
          {$t('goods.priceFilter')}
        </Txt>
        <View style={styles.fields}>
          {field(minPrice, setMinPrice, $t('goods.minPrice'))}
          <Txt style={type.body}>-</Txt>
          {field(maxPrice, setMaxPrice, $t('goods.maxPrice'))}
        </View>
        <ButtonRow
          buttons={[
            { text: $t('goods.clear'), onPress: clear },
            { text: $t('goods.confirm'), onPress: confirm, isPrimary: true },
          ]}
        />
      </StickyFooter>
    </KeyboardAvoidingView>
  )
}

/**
 * The wrapper lies over the bottom of the parent and covers no more than the panel's own height.
 * `minWidth: 0` lets the two fields share the row evenly.
 */
const styles = StyleSheet.create({
  wrapper: { position: 'absolute', right: 0, bottom: 0, left: 0, zIndex: 1 },
  panel: {
    flexDirection: 'column',
    alignItems: 'stretch',
    gap: space.l,
    paddingTop: space.l,
    borderTopLeftRadius: radius.sheet,
    borderTopRightRadius: radius.sheet,
  },
  title: { ...type.subtitle, textAlign: 'center' },
  fields: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  field: {
    flex: 1,
    minWidth: 0,
    height: tpx(44),
    textAlign: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
})
