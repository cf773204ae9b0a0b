const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// Settings are written into the compiled files, so a build with others must not take these up again.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
config.cacheVersion = JSON.stringify(settings.sort())

// The stand-in back ends answer inside the development server: one process, one origin.
config.server.enhanceMiddleware = (metro) => {
  require('tsx/cjs')
  const { standInMiddleware } = require('./devserver/middleware.ts')
  const standIn = standInMiddleware()
  return (request, response, next) => standIn(request, response, () => metro(request, response, next))
}

module.exports = config
