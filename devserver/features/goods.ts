import type { Feature } from '../backend'

export const seedGoods = () => ({})

export const goods: Feature = {}
