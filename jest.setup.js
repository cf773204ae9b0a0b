/* global jest */
jest.mock('react-native-nitro-modules', () => ({ NitroModules: { createHybridObject: () => ({}) } }))
jest.mock('react-native-worklets', () => require('react-native-worklets/src/mock'))
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default)
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }))
// Jest has no native side: animations run in JavaScript, and portals render their content in place.
jest.mock('react-native/src/private/animated/NativeAnimatedHelper', () => {
  const { default: helper } = jest.requireActual('react-native/src/private/animated/NativeAnimatedHelper')
  return { __esModule: true, default: { ...helper, shouldUseNativeDriver: () => false } }
})
jest.mock('react-native-teleport', () => {
  const Inline = ({ children }) => children ?? null
  return { Portal: Inline, PortalHost: Inline, PortalProvider: Inline }
})
