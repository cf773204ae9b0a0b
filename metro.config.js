const path = require('node:path')

const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// Settings are written into the compiled files, so a build with others must not take these up again.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
config.cacheVersion = JSON.stringify(settings.sort())

// Chinese and Japanese texts take half the room as they are.
const minifier = config.transformer.minifierConfig
minifier.output = { ...minifier.output, ascii_only: false }
minifier.compress = { ...minifier.compress, passes: 2 }

// What some packages take up as a whole, though they use little of it: all views of the platform, long lists, a second
// way to send requests. The page gets the part that is used.
const lighter = [
  [/@react-navigation\/stack\/.*InteractionManager\.js$/, 'react-native-web/dist/index', 'interactions.js'],
  [/@shopify\/flash-list\//, 'react-native-web/dist/index', 'listViews.js'],
  [/axios\/lib\/adapters\/adapters\.js$/, './fetch.js', 'noFetchAdapter.js'],
  [/react-native-web\/.*Animated\.js$/, './components/AnimatedFlatList', 'noAnimatedList.js'],
  [/react-native-web\/.*Animated\.js$/, './components/AnimatedSectionList', 'noAnimatedList.js'],
]
config.resolver.resolveRequest = (context, name, platform) => {
  const found =
    platform === 'web' &&
    lighter.find(([user, replaced]) => replaced === name && user.test(context.originModulePath))
  if (!found) return context.resolveRequest(context, name, platform)
  return { type: 'sourceFile', filePath: path.join(__dirname, 'scripts/web-shims', found[2]) }
}

// The stand-in back ends answer inside the development server: one process, one origin.
config.server.enhanceMiddleware = (metro) => {
  require('tsx/cjs')
  const { mockServerMiddleware } = require('./devserver/middleware.ts')
  const standIn = mockServerMiddleware()
  return (request, response, next) => standIn(request, response, () => metro(request, response, next))
}

module.exports = config
