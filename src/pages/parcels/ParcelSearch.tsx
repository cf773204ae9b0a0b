import { StyleSheet } from 'react-native'

import { Search } from '@/components/Search'
import { colors } from '@/components/style'

interface ParcelSearchProps {
  placeholder: string
  /** Called with the submitted text, and with an empty string when the field is cleared. */
  onSearch: (text: string) => void
}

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
