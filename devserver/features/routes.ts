import type { Feature } from '../backend'

export const seedRoutes = () => ({})

export const routes: Feature = {}
