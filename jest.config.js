const ignored = ['/node_modules/', '/dist/', '/e2e/']
const shared = {
  setupFiles: ['<rootDir>/jest.setup.js'],
  resolver: 'react-native-reanimated/jest/resolver',
  testPathIgnorePatterns: ignored,
  transformIgnorePatterns: [
    'node_modules/(?!((jest-)?react-native|@react-native(-community)?|@react-native/.*|expo(nent)?|@expo(nent)?/.*|@expo-google-fonts/.*|react-navigation|@react-navigation/.*|@shopify/.*|@native-html/.*|stringify-entities|character-entities.*|nitro-core|uuid|@noble/.*|react-redux|@reduxjs/toolkit|immer))',
  ],
}

// `name.test.ts` runs once, `name.native.test.tsx` for iOS and for Android, `name.web.test.tsx` for the web.
module.exports = {
  // Screens load their code on first use, which can take long on a busy machine.
  testTimeout: 30_000,
  projects: [
    {
      ...shared,
      displayName: 'ios',
      preset: 'jest-expo/ios',
      testMatch: ['**/*.test.ts?(x)'],
      testPathIgnorePatterns: [...ignored, '\\.web\\.test\\.'],
    },
    {
      ...shared,
      displayName: 'android',
      preset: 'jest-expo/android',
      testMatch: ['**/*.native.test.ts?(x)'],
    },
    { ...shared, displayName: 'web', preset: 'jest-expo/web', testMatch: ['**/*.web.test.ts?(x)'] },
  ],
}
