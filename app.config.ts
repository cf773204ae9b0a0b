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
  // What the system asks for in the app's name, and its own dialogs, in the member's language.
  locales: {
    en: './assets/app/locales/en.json',
    'zh-Hans': './assets/app/locales/zh-Hans.json',
    'zh-Hant': './assets/app/locales/zh-Hant.json',
    ja: './assets/app/locales/ja.json',
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/app/favicon.png' },
  plugins: [
    ['expo-splash-screen', { image: './assets/app/splash.png', imageWidth: 180, backgroundColor: '#ffffff' }],
    'expo-localization',
    ['expo-secure-store', { faceIDPermission: false }],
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
