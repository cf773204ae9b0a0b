import type { Feature } from '../backend'

export const seedParcels = () => ({})

export const parcels: Feature = {}
