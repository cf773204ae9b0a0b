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

// These modules bring much into the page's first load that nobody uses through them: all views of the platform, long
// lists among them, and a second way to send requests.
const replaced = {
  'react-native-web/dist/index': [/@react-navigation\/stack\/.*InteractionManager\.js$/, 'interactions.js'],
  './fetch.js': [/axios\/lib\/adapters\/adapters\.js$/, 'noFetchAdapter.js'],
  './components/AnimatedFlatList': [/react-native-web\/.*Animated\.js$/, 'noAnimatedList.js'],
  './components/AnimatedSectionList': [/react-native-web\/.*Animated\.js$/, 'noAnimatedList.js'],
}
config.resolver.resolveRequest = (context, name, platform) => {
  const [user, file] = (platform === 'web' && replaced[name]) || []
  if (!user?.test(context.originModulePath)) return context.resolveRequest(context, name, platform)
  return { type: 'sourceFile', filePath: path.join(__dirname, 'scripts/lighter', file) }
}

// The stand-in back ends answer inside the development server: one process, one origin.
config.server.enhanceMiddleware = (metro) => {
  require('tsx/cjs')
  const { standInMiddleware } = require('./devserver/middleware.ts')
  const standIn = standInMiddleware()
  return (request, response, next) => standIn(request, response, () => metro(request, response, next))
}

module.exports = config
