/*
 * Wraps `Search` so that submitting and clearing both reach the caller through one callback.
 */
import { StyleSheet } from 'react-native'

import { Search } from '@/components/Search'
import { colors, radius, type } from '@/components/style'

interface ListSearchProps {
  placeholder: string
  /** Called with the submitted text, and with an empty string after clearing. */
  onApply: (text: string) => void
}

/**
 * Clearing applies an empty text at once, without a further submit.
 */
export const ListSearch = ({ placeholder, onApply }: ListSearchProps) => (
  <Search
    placeholder={placeholder}
    onConfirm={onApply}
    onClear={() => onApply('')}
    backgroundColor={colors.field}
    borderColor={colors.field}
    borderRadius={radius.l}
    iconSize={16}
    iconInputPadding={4}
    containerStyle={styles.box}
    inputContainerStyle={styles.input}
    textInputStyle={styles.text}
  />
)

/**
 * The undefined `lineHeight` cancels the one that `type.body` may bring along, so it must come
 * after the spread.
 */
const styles = StyleSheet.create({
  box: { width: '100%' },
  input: { borderLeftWidth: 0 },
  text: { ...type.body, lineHeight: undefined, color: colors.text },
})
