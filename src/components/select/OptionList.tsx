import type { ReactElement, Ref } from 'react'
import { FlatList, StyleSheet, type StyleProp, type ViewStyle } from 'react-native'

import { space } from '../style'

export interface OptionListProps<Option> {
  ref?: Ref<FlatList<Option>>
  options: Option[]
  keyOf: (option: Option) => string
  renderOption: (option: Option) => ReactElement | null
  /** More than one option may be chosen. */
  multiple?: boolean
  /** Stands in place of the rows when there are none. */
  empty?: ReactElement | null
  style?: StyleProp<ViewStyle>
}

/** The scrolling part of every chooser. Long lists keep few rows in the page. */
export function OptionList<Option>({
  ref,
  options,
  keyOf,
  renderOption,
  multiple = false,
  empty,
  style,
}: OptionListProps<Option>) {
  return (
    <FlatList
      ref={ref}
      data={options}
      role={multiple ? 'group' : 'radiogroup'}
      // Lists from back ends repeat an entry now and then.
      keyExtractor={(option, index) => `${keyOf(option)}-${index}`}
      renderItem={({ item }) => renderOption(item)}
      ListEmptyComponent={empty}
      // The first tap chooses, also while the keyboard is open.
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      initialNumToRender={15}
      windowSize={7}
      style={[styles.list, style]}
      contentContainerStyle={styles.content}
    />
  )
}

const styles = StyleSheet.create({
  list: { flexShrink: 1 },
  content: { paddingBottom: space.s },
})
