import { KeyboardAvoidingView, Platform, ScrollView, StyleSheet, type ScrollViewProps } from 'react-native'

/** The scrolling part of a form: the field that the member types in stays above the keyboard. */
export function FormScroll(props: ScrollViewProps) {
  return (
    // iPhones let a scroll view make room by itself. Android draws the app beneath the keyboard.
    <KeyboardAvoidingView behavior="padding" enabled={Platform.OS === 'android'} style={styles.room}>
      <ScrollView automaticallyAdjustKeyboardInsets keyboardShouldPersistTaps="handled" {...props} />
    </KeyboardAvoidingView>
  )
}

const styles = StyleSheet.create({ room: { flex: 1 } })
