import type { Feature } from '../backend'

export const seedDesigns = () => ({ designs: {} as Record<string, unknown> })

export const designs: Feature = {}
