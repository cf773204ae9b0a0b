const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// The stand-in back ends answer inside the development server: one process, one origin.
config.server.enhanceMiddleware = (metro) => {
  require('tsx/cjs')
  const { standInMiddleware } = require('./devserver/middleware.ts')
  const standIn = standInMiddleware()
  return (request, response, next) => standIn(request, response, () => metro(request, response, next))
}

module.exports = config
