import { useEffect, useState } from 'react'
import { StyleSheet } from 'react-native'

import { Spinner } from '@/components/Spinner'
import { space } from '@/components/style'

/** Spinner for a loading page. Appears after half a second, so that fast pages don't flicker. */
export function Waiting() {
  const [isLate, setLate] = useState(false)

  useEffect(() => {
    const timer = setTimeout(() => setLate(true), 500)
    return () => clearTimeout(timer)
  }, [])

  return isLate ? <Spinner size="large" style={styles.spinner} /> : null
}

const styles = StyleSheet.create({ spinner: { marginTop: space.xxl * 4 } })
