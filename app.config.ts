import type { ExpoConfig } from 'expo/config'

const scheme = process.env.EXPO_PUBLIC_URL_SCHEME ?? 'zidevazuvizived'
const appId = process.env.APP_ID ?? 'app.member.client'

const config: ExpoConfig = {
  name: process.env.APP_NAME ?? 'Harlune集運',
  slug: 'member-client',
  version: '1.0.3',
  scheme,
  orientation: 'portrait',
  icon: './assets/app/icon.png',
  ios: {
    bundleIdentifier: appId,
    buildNumber: '103',
    supportsTablet: true,
    infoPlist: { LSApplicationQueriesSchemes: ['weixin', 'alipays', 'taobao', 'line'] },
  },
  android: {
    package: appId,
    versionCode: 103,
    adaptiveIcon: { foregroundImage: './assets/app/adaptive-icon.png', backgroundColor: '#ffffff' },
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/app/favicon.png' },
  plugins: [
    ['expo-splash-screen', { image: './assets/app/splash.png', imageWidth: 180, backgroundColor: '#ffffff' }],
    'expo-localization',
    'expo-secure-store',
    'expo-image',
    [
      'expo-image-picker',
      {
        photosPermission: 'Choose pictures for vouchers, your avatar and photo search.',
        cameraPermission: 'Take pictures for vouchers, your avatar and photo search.',
        microphonePermission: false,
      },
    ],
    [
      'expo-media-library',
      {
        savePhotosPermission: 'Save pictures and invitation posters to your album.',
        granularPermissions: ['photo'],
      },
    ],
  ],
  experiments: { reactCompiler: true, baseUrl: '/apph5' },
}

export default config
