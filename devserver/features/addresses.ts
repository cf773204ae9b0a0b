import type { Feature } from '../backend'

export const seedAddresses = () => ({})

export const addresses: Feature = {}
