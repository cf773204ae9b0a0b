import type { Feature } from '../backend'

export const seedStorage = () => ({})

export const storage: Feature = {}
