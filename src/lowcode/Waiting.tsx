import { useEffect, useState } from 'react'
import { ActivityIndicator, StyleSheet } from 'react-native'

import { colors, space } from '@/components/style'

/** Says that a page is on its way, once that takes long enough to be noticed. */
export function Waiting() {
  const [isLate, setLate] = useState(false)

  useEffect(() => {
    const timer = setTimeout(() => setLate(true), 500)
    return () => clearTimeout(timer)
  }, [])

  return isLate ? <ActivityIndicator size="large" color={colors.accent} style={styles.mark} /> : null
}

const styles = StyleSheet.create({ mark: { marginTop: space.xxl * 4 } })
