const path = require('node:path')

const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// Settings become part of the compiled files: a build with other settings must not use this cache.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
config.cacheVersion = JSON.stringify(settings.sort())

// Writes Chinese and Japanese texts without escapes, which halves their size.
const minifier = config.transformer.minifierConfig
minifier.output = { ...minifier.output, ascii_only: false }
minifier.compress = { ...minifier.compress, passes: 2 }

// On the web, replaces modules of which some packages import everything but use little: all views of react-native-web,
// long lists, a second way to send requests, a tab bar, and Expo's native modules. The replacements export only what is
// used.
const webReplacements = [
  [/@react-navigation\/stack\/.*InteractionManager\.js$/, 'react-native-web/dist/index', 'interactions.js'],
  [/axios\/lib\/adapters\/adapters\.js$/, './fetch.js', 'noFetchAdapter.js'],
  [/react-native-web\/.*Animated\.js$/, './components/AnimatedFlatList', 'noAnimatedList.js'],
  [/react-native-web\/.*Animated\.js$/, './components/AnimatedSectionList', 'noAnimatedList.js'],
  [/@react-navigation\/bottom-tabs\/.*index\.js$/, './views/BottomTabBar.js', 'noBottomTabBar.js'],
  [/@react-navigation\/bottom-tabs\/.*BottomTabView\.js$/, './BottomTabBar.js', 'noBottomTabBar.js'],
  [/platform\/root\.web\.ts$/, 'expo', 'registerRoot.js'],
]
config.resolver.resolveRequest = (context, name, platform) => {
  const replacement =
    platform === 'web' &&
    webReplacements.find(
      ([importer, replaced]) =>
        replaced === name && importer.test(context.originModulePath.replaceAll('\\', '/')),
    )
  if (!replacement) return context.resolveRequest(context, name, platform)
  return { type: 'sourceFile', filePath: path.join(__dirname, 'scripts/web-shims', replacement[2]) }
}

// Runs the mock server inside the development server, so that both have the same origin.
config.server.enhanceMiddleware = (metro) => {
  require('tsx/cjs')
  const { mockServerMiddleware } = require('./devserver/middleware.ts')
  const mockServer = mockServerMiddleware()
  return (request, response, next) => mockServer(request, response, () => metro(request, response, next))
}

module.exports = config
