import { nativeBuildVersion } from 'expo-application'
import { brand, modelName, osName } from 'expo-device'
import { Platform } from 'react-native'

/** The device's model as its maker names it. */
export const getMobileModel = (): string =>
  modelName ?? (Platform.OS === 'ios' ? osName || 'iOS' : brand || 'Android')

/** The version number of the installed app. */
export const getAppFoundationVersionCode = (): string => nativeBuildVersion ?? ''
