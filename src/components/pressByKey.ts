import type { PressableProps } from 'react-native'

/** Phones press whatever has the focus by themselves. */
export const pressByKey = (_role: string, _onPress: PressableProps['onPress']): object => ({})
