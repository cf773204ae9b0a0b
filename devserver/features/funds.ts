import type { Feature } from '../backend'

export const seedFunds = () => ({})

export const funds: Feature = {}
