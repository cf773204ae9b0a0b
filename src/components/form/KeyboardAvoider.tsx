import type { ReactNode } from 'react'
import { KeyboardAvoidingView, Platform, StyleSheet } from 'react-native'

/**
 * Keeps scrolling content with fields above the keyboard. Android only: on iOS the scroll view does this with
 * `automaticallyAdjustKeyboardInsets`.
 */
export const KeyboardAvoider = ({ children }: { children: ReactNode }) => (
  <KeyboardAvoidingView behavior="padding" enabled={Platform.OS === 'android'} style={styles.room}>
    {children}
  </KeyboardAvoidingView>
)

const styles = StyleSheet.create({ room: { flex: 1 } })
