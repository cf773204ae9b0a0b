import { StyleSheet, View } from 'react-native'

import { Spinner } from '../Spinner'
import { colors } from '../style'

export const LoadingCover = () => (
  <View style={styles.cover}>
    <Spinner />
  </View>
)

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
  },
})
