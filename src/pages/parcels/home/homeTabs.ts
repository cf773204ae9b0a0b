import { $t } from '@/i18n/language'
import type { MemberPackage } from '@/services/mainApi/types'

import { forecast, inStorage } from '../model'

export interface HomeCounts {
  notArrived: number
  arrived: number
}

export const noCounts: HomeCounts = { notArrived: 0, arrived: 0 }

const withCount = (text: string, count: number) => (count ? `${text}(${count})` : text)

/** Tabs of `QebParcelList`. The last two list the same parcels. */
const tabs = {
  all: {
    text: 'text.all',
    states: [forecast, ...inStorage],
    count: (counts: HomeCounts) => counts.notArrived + counts.arrived,
  },
  notInStorage: {
    text: 'text.notInStorage',
    states: [forecast],
    count: (counts: HomeCounts) => counts.notArrived,
  },
  inStorage: { text: 'text.inStorage', states: inStorage, count: (counts: HomeCounts) => counts.arrived },
  canApply: { text: 'text.canApply', states: inStorage, count: (counts: HomeCounts) => counts.arrived },
}
export type HomeTab = keyof typeof tabs

export const statesOfTab = (tab: HomeTab) => tabs[tab].states

export const homeTabOptions = (counts: HomeCounts) =>
  (Object.keys(tabs) as HomeTab[]).map((value) => ({
    value,
    label: withCount($t(tabs[value].text), tabs[value].count(counts)),
  }))

/** Tabs of `QebStateList`, as comma-separated parcel states. */
export const stateTabs = [forecast, inStorage.join(',')] as const
export type StateTab = (typeof stateTabs)[number]

export const stateTabOptions = ({ notArrived, arrived }: HomeCounts) => [
  { value: stateTabs[0], label: withCount($t('text.waitingForStorage'), notArrived) },
  { value: stateTabs[1], label: withCount($t('text.waitingForCollection'), arrived) },
]

/** Whether a parcel can be added to the selected parcels. A shipping order contains only parcels of one warehouse. */
export const canJoin = (picked: MemberPackage[], { warehouseCode }: MemberPackage) =>
  !warehouseCode || picked.every((other) => !other.warehouseCode || other.warehouseCode === warehouseCode)
