import { $t } from '@/i18n/language'

import { forecast, inStorage, type ParcelCounts } from '../model'

/** Tabs of the parcel lists, as comma-separated parcel states. The first one lists all parcels. */
export const parcelTabs = ['', forecast, inStorage.join(',')] as const
export type ParcelTab = (typeof parcelTabs)[number]

export const statesOf = (tab: ParcelTab) => (tab ? tab.split(',') : [forecast, ...inStorage])

const withCount = (text: string, count: number) => (count ? `${text}(${count})` : text)

export const parcelTabOptions = ({ notArrived, arrived }: ParcelCounts) => [
  { value: parcelTabs[0], label: withCount($t('text.all'), notArrived + arrived) },
  { value: parcelTabs[1], label: withCount($t('text.notArrived'), notArrived) },
  { value: parcelTabs[2], label: withCount($t('text.arrived'), arrived) },
]
