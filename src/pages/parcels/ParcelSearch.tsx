import { StyleSheet } from 'react-native'

import { Search } from '@/components/Search'
import { colors } from '@/components/style'

interface ParcelSearchProps {
  placeholder: string
  /** Hears the text that was submitted, and an empty one after clearing. */
  onSearch: (text: string) => void
}

/** The search above parcels and their orders, as wide as its place. */
export const ParcelSearch = ({ placeholder, onSearch }: ParcelSearchProps) => (
  <Search
    height={40}
    borderColor="transparent"
    backgroundColor={colors.field}
    placeholder={placeholder}
    onConfirm={onSearch}
    onClear={() => onSearch('')}
    containerStyle={styles.box}
    textInputStyle={styles.text}
  />
)

const styles = StyleSheet.create({
  box: { width: '100%' },
  text: { color: colors.text },
})
