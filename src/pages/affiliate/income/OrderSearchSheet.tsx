/*
 * Wraps a one-field search form in a sheet that the parent opens and closes through `ref`. The
 * form keeps the text while it is being typed; the parent learns of it only on submit, after the
 * sheet has been told to close.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { TxtInput } from '@/components/TxtInput'
import { $t } from '@/i18n/language'

interface OrderSearchSheetProps {
  ref?: Ref<PopupHandle>
  searched: string
  onSearch: (text: string) => void
}

/** Searches orders by their number. */
export function OrderSearchSheet({ ref, searched, onSearch }: OrderSearchSheetProps) {
  // The sheet needs its own handle, because `search` closes it from inside while the parent
  // controls it through `ref`.
  const sheet = useRef<PopupHandle>(null)
  useImperativeHandle(ref, () => ({
    open: () => sheet.current?.open(),
    close: () => sheet.current?.close(),
  }))
  // Both the keyboard's search key and the button end up here. An empty text is passed on as well,
  // which lets the member remove an earlier search.
  const search = (text: string) => {
    sheet.current?.close()
    onSearch(text)
  }
  return (
    <TitledSheet ref={sheet} title={$t('order.purchaseOrders')} height="auto" showCloseButton>
      <SearchForm searched={searched} onSearch={search} />
    </TitledSheet>
  )
}

function SearchForm({ searched, onSearch }: Omit<OrderSearchSheetProps, 'ref'>) {
  // `searched` is only the starting value. Later changes to it do not alter the field while the
  // form stays mounted.
  const [text, setText] = useState(searched)
  return (
    <View style={styles.form}>
      <TxtInput
        autoFocus
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => onSearch(text)}
        returnKeyType="search"
        placeholder={$t('goods.pleaseInputSearchKeyword')}
        style={styles.field}
      />
      <PrimaryButton text={$t('actions.search')} onPress={() => onSearch(text)} />
    </View>
  )
}

const styles = StyleSheet.create({
  form: { gap: space.l, paddingHorizontal: space.l },
  field: {
    height: touchTarget + 4,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.field,
    fontSize: type.body.fontSize,
  },
})
