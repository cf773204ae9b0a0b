import type { Feature } from '../backend'

export const seedPayments = () => ({})

export const payments: Feature = {}
