import { KeyboardAvoidingView, Platform, StyleSheet, type ViewProps } from 'react-native'

/**
 * Keeps scrolling content with fields above the keyboard. Android only: on iOS the scroll view does this with
 * `automaticallyAdjustKeyboardInsets`.
 */
export const KeyboardAvoider = ({ children, style }: Pick<ViewProps, 'children' | 'style'>) => (
  <KeyboardAvoidingView behavior="padding" enabled={Platform.OS === 'android'} style={[styles.room, style]}>
    {children}
  </KeyboardAvoidingView>
)

const styles = StyleSheet.create({ room: { flex: 1 } })
