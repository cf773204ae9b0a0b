import { setStringAsync } from 'expo-clipboard'

export const copy = (text: string): Promise<unknown> => setStringAsync(text)
