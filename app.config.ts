import {
  AndroidConfig,
  CodeGenerator,
  withAndroidManifest,
  withGradleProperties,
  withMainApplication,
} from 'expo/config-plugins'
import type { ExpoConfig } from 'expo/config'

import defaults from './src/config/appDefaults.json'
import version from './src/config/version.json'
import type { NonChineseLanguage } from './src/i18n/language'

// Builds pass an empty string for settings that are not set.
const scheme = process.env.EXPO_PUBLIC_URL_SCHEME || defaults.urlScheme
const appId = process.env.APP_ID || 'app.member.client'

const { getMainActivityOrThrow, getMainApplicationOrThrow } = AndroidConfig.Manifest

/** Changes the generated Android manifest. */
const withManifest = (config: ExpoConfig) =>
  withAndroidManifest(config, (native) => {
    const { modResults } = native
    // Some texts and page designs of shops contain image URLs without TLS, which Android blocks by default.
    getMainApplicationOrThrow(modResults).$['android:usesCleartextTraffic'] = 'true'
    // Without `fontScale`, a changed font size restarts the screens and discards what the member has entered. A changed
    // display size (`density`) still does so: React Native would keep the old size of some texts and cut off amounts.
    const activity = getMainActivityOrThrow(modResults).$
    const changes = activity['android:configChanges']?.split('|') ?? []
    activity['android:configChanges'] = [...new Set([...changes, 'fontScale'])].join('|')
    // The camera permission implies these features. If they were required, the store would hide the app from devices
    // without a rear camera.
    modResults.manifest['uses-feature'] = ['camera', 'camera.autofocus'].map((name) => ({
      $: { 'android:name': `android.hardware.${name}`, 'android:required': 'false' },
    }))
    return native
  })

const minify = 'android.enableMinifyInReleaseBuilds'

/**
 * Turns off code shrinking, which happens only in release builds: native modules of the tenant, such as payments, may
 * lack rules for it and would fail only in the store's version.
 */
const withoutMinify = (config: ExpoConfig) =>
  withGradleProperties(config, (native) => {
    native.modResults = native.modResults.filter((line) => line.type !== 'property' || line.key !== minify)
    native.modResults.push({ type: 'property', key: minify, value: 'false' })
    return native
  })

/**
 * Android: keeps native dialogs, the navigation bar and the start of the app light on phones with a dark theme. The
 * generated theme keeps its parent: with a light one, the system could darken the whole app.
 */
const withLightTheme = (config: ExpoConfig) =>
  withMainApplication(config, (native) => {
    const delegate = 'androidx.appcompat.app.AppCompatDelegate'
    native.modResults.contents = CodeGenerator.mergeContents({
      src: native.modResults.contents,
      newSrc: `    ${delegate}.setDefaultNightMode(${delegate}.MODE_NIGHT_NO)`,
      tag: 'light-theme',
      anchor: /super\.onCreate\(\)/,
      offset: 1,
      comment: '//',
    }).contents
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
      // Sites and images in web views may be loaded without TLS, but not the requests of the app itself.
      NSAppTransportSecurity: { NSAllowsLocalNetworking: true, NSAllowsArbitraryLoadsInWebContent: true },
      // Lets the image viewer show a white clock on its black background. No effect from iOS 27 on.
      UIViewControllerBasedStatusBarAppearance: false,
    },
  },
  android: {
    package: appId,
    versionCode: version.number,
    adaptiveIcon: { foregroundImage: './assets/app/adaptive-icon.png', backgroundColor: '#ffffff' },
    // Permissions that libraries and the template request, but that the app doesn't need: it neither reads the whole
    // album nor draws over other apps, and Android's camera app records the sound of videos itself.
    blockedPermissions: [
      'android.permission.READ_MEDIA_IMAGES',
      'android.permission.READ_MEDIA_VIDEO',
      'android.permission.READ_MEDIA_AUDIO',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.SYSTEM_ALERT_WINDOW',
      'android.permission.RECORD_AUDIO',
    ],
  },
  // Translations of permission prompts and other system dialogs.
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
    // Shown by search engines and in link previews.
    description: '在中國各大購物網站買東西，寄到倉庫，合併包裹後送回家。',
  },
  plugins: [
    ['expo-splash-screen', { image: './assets/app/splash.png', imageWidth: 156, backgroundColor: '#ffffff' }],
    ['expo-localization', { supportsRTL: false }],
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

export default withLightTheme(withoutMinify(withManifest(config)))
