import type { ReactNode } from 'react'
import { KeyboardAvoidingView, Platform, StyleSheet } from 'react-native'

/**
 * The room above the keyboard, for what scrolls and holds fields. Android draws the app beneath the keyboard; iPhones
 * let a scroll view with `automaticallyAdjustKeyboardInsets` make room by itself.
 */
export const KeyboardAvoider = ({ children }: { children: ReactNode }) => (
  <KeyboardAvoidingView behavior="padding" enabled={Platform.OS === 'android'} style={styles.room}>
    {children}
  </KeyboardAvoidingView>
)

const styles = StyleSheet.create({ room: { flex: 1 } })
