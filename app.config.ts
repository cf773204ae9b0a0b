import { AndroidConfig, withAndroidManifest } from 'expo/config-plugins'
import type { ExpoConfig } from 'expo/config'

import defaults from './src/config/appDefaults.json'
import version from './src/config/version.json'
import type { NonChineseLanguage } from './src/i18n/language'

// Builds name a setting that they leave open by an empty text.
const scheme = process.env.EXPO_PUBLIC_URL_SCHEME || defaults.urlScheme
const appId = process.env.APP_ID || 'app.member.client'

const { getMainActivityOrThrow, getMainApplicationOrThrow } = AndroidConfig.Manifest

/** What the generated manifest of Android lacks. */
const withManifest = (config: ExpoConfig) =>
  withAndroidManifest(config, (native) => {
    const { modResults } = native
    // Shops' texts and pages still name pictures without TLS; Android shows none of them unless the app says so.
    getMainApplicationOrThrow(modResults).$['android:usesCleartextTraffic'] = 'true'
    // A new font size of the phone started the screens anew, and a half-filled form was gone. A new display size
    // (`density`) still does: React Native would leave some texts at their old size, and cut amounts.
    const activity = getMainActivityOrThrow(modResults).$
    const changes = activity['android:configChanges']?.split('|') ?? []
    activity['android:configChanges'] = [...new Set([...changes, 'fontScale'])].join('|')
    // The permission for the camera implies these, and the store hides the app from devices without one at the back.
    modResults.manifest['uses-feature'] = ['camera', 'camera.autofocus'].map((name) => ({
      $: { 'android:name': `android.hardware.${name}`, 'android:required': 'false' },
    }))
    return native
  })

const config: ExpoConfig = {
  name: process.env.APP_NAME || 'Harlune集運',
  slug: 'member-client',
  version: version.name,
  scheme,
  orientation: 'portrait',
  icon: './assets/app/icon.png',
  ios: {
    bundleIdentifier: appId,
    buildNumber: String(version.number),
    supportsTablet: true,
    infoPlist: {
      LSApplicationQueriesSchemes: ['weixin', 'alipays', 'taobao', 'line'],
      // Pages and pictures inside web views may come without TLS; the app's own requests may not.
      NSAppTransportSecurity: { NSAllowsLocalNetworking: true, NSAllowsArbitraryLoadsInWebContent: true },
    },
  },
  android: {
    package: appId,
    versionCode: version.number,
    adaptiveIcon: { foregroundImage: './assets/app/adaptive-icon.png', backgroundColor: '#ffffff' },
    // Libraries and the template ask for these; the client needs neither the whole album nor other apps' screens, and
    // Android's camera records the sound of its videos itself.
    blockedPermissions: [
      'android.permission.READ_MEDIA_IMAGES',
      'android.permission.READ_MEDIA_VIDEO',
      'android.permission.READ_MEDIA_AUDIO',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.SYSTEM_ALERT_WINDOW',
      'android.permission.RECORD_AUDIO',
    ],
  },
  // What the system asks for in the app's name, and its own dialogs, in the member's language.
  locales: {
    en: './assets/app/locales/en.json',
    'zh-Hans': './assets/app/locales/zh-Hans.json',
    'zh-Hant': './assets/app/locales/zh-Hant.json',
    ja: './assets/app/locales/ja.json',
  } satisfies Record<NonChineseLanguage | 'zh-Hans' | 'zh-Hant', string>,
  web: {
    bundler: 'metro',
    output: 'single',
    favicon: './assets/app/favicon.png',
    // What search engines and shared links say of the page.
    description: '在中國各大購物網站買東西，寄到倉庫，合併包裹後送回家。',
  },
  plugins: [
    ['expo-splash-screen', { image: './assets/app/splash.png', imageWidth: 156, backgroundColor: '#ffffff' }],
    'expo-localization',
    ['expo-secure-store', { faceIDPermission: false }],
    'expo-image',
    [
      'expo-image-picker',
      {
        photosPermission: 'Choose pictures for vouchers, your avatar and photo search.',
        cameraPermission: 'Take pictures for vouchers, your avatar and photo search.',
        microphonePermission:
          'Record the sound of videos that you film on pages in the app, such as customer service.',
      },
    ],
    [
      'expo-media-library',
      {
        savePhotosPermission: 'Save pictures and invitation posters to your album.',
        granularPermissions: [],
      },
    ],
  ],
  experiments: { reactCompiler: true, baseUrl: '/apph5' },
}

export default withManifest(config)
