import type { ReactElement, Ref } from 'react'
import { FlatList, StyleSheet, type FlatListInstance, type StyleProp, type ViewStyle } from 'react-native'

import { space } from '../style'

export interface OptionListProps<Option> {
  ref?: Ref<FlatListInstance>
  options: Option[]
  keyOf: (option: Option) => string
  renderOption: (option: Option) => ReactElement | null
  /** Whether several options can be selected. */
  multiple?: boolean
  /** Shown if there are no options. */
  empty?: ReactElement
  style?: StyleProp<ViewStyle>
}

/** Scrolling list of all pickers. Renders only the rows near the visible ones. */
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
      // The index keeps the keys unique: back ends sometimes send the same option twice.
      keyExtractor={(option, index) => `${keyOf(option)}-${index}`}
      renderItem={({ item }) => renderOption(item)}
      ListEmptyComponent={empty}
      // By default, the first tap on an option would only close the keyboard.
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
