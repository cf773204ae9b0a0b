import type { PressableProps } from 'react-native'

/** Native: the system handles key presses on the focused element. */
export const pressByKey = (_role: string, _onPress: PressableProps['onPress']): object => ({})
