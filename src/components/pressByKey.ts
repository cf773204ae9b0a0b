import type { PressableProps } from 'react-native'

/** Native: pressing the focused element by key needs no code. */
export const pressByKey = (_role: string, _onPress: PressableProps['onPress']): object => ({})
