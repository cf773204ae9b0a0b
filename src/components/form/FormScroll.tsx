import { ScrollView, type ScrollViewProps } from 'react-native'

import { KeyboardRoom } from './KeyboardRoom'

/** The scrolling part of a form: the field that the member types in stays above the keyboard. */
export const FormScroll = (props: ScrollViewProps) => (
  <KeyboardRoom>
    <ScrollView automaticallyAdjustKeyboardInsets keyboardShouldPersistTaps="handled" {...props} />
  </KeyboardRoom>
)
