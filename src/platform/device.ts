/*
 * Reads the phone's model and the app's build number, both with a text fallback for a null value.
 */
import { nativeBuildVersion } from 'expo-application'
import { brand, modelName, osName } from 'expo-device'
import { Platform } from 'react-native'

/**
 * An empty `osName` or `brand` is replaced too, but an empty `modelName` is returned, since `??`
 * replaces only null and undefined.
 */
export const getMobileModel = (): string =>
  modelName ?? (Platform.OS === 'ios' ? osName || 'iOS' : brand || 'Android')

/** Build number of the installed native app. */
export const getAppFoundationVersionCode = (): string => nativeBuildVersion ?? ''
