import type { Feature } from '../backend'

export const seedOrders = () => ({})

export const orders: Feature = {}
