import { ScrollView, type ScrollViewProps } from 'react-native'

import { FormLock } from './FormLock'
import { KeyboardRoom } from './KeyboardRoom'

interface FormScrollProps extends ScrollViewProps {
  /** The form is being sent. Until that has ended, nothing in it can be changed. */
  busy?: boolean
}

/** The scrolling part of a form: the field that the member types in stays above the keyboard. */
export const FormScroll = ({ busy = false, ...props }: FormScrollProps) => (
  <FormLock value={busy}>
    <KeyboardRoom>
      <ScrollView automaticallyAdjustKeyboardInsets keyboardShouldPersistTaps="handled" {...props} />
    </KeyboardRoom>
  </FormLock>
)
