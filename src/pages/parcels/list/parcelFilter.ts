import { $t } from '@/i18n/language'

/** Filter of the parcel lists, in the format of the back end. */
export interface ParcelFilter {
  orderCategory: number
  /** Codes for the free storage days: "0" not exceeded, "1" soon exceeded, "2" exceeded. */
  freeStorage: string[]
  /**
   * Code for the days in the warehouse. -1: any. 0: more than 150 days. 1: more than 160 days. 2: between
   * `inboundDaysMin` and `inboundDaysMax`.
   */
  inboundDays: number
  inboundDaysMin: string
  inboundDaysMax: string
}

export interface FilterResult {
  /** Empty object until the member uses the filter. */
  formData: Partial<ParcelFilter>
  /** Summary of the filter in one line. Empty string without a filter. */
  filterText: string
}

export const noFilter: ParcelFilter = {
  orderCategory: 0,
  freeStorage: [],
  inboundDays: -1,
  inboundDaysMin: '0',
  inboundDaysMax: '160',
}

export const freeStorageOptions = () => [
  { value: '0', label: $t('text.notExpected') },
  { value: '1', label: $t('text.willExpected') },
  { value: '2', label: $t('text.expected') },
]

export const customDays = 2
export const inboundDaysOptions = () => [
  { value: 0, label: '>150' },
  { value: 1, label: '>160' },
  { value: customDays, label: $t('text.custom') },
]

export function filterTextOf(filter: ParcelFilter): string {
  const { freeStorage, inboundDays, inboundDaysMin, inboundDaysMax } = filter
  const storage = freeStorage.map(
    (value) => freeStorageOptions().find((option) => option.value === value)?.label,
  )
  const days =
    inboundDays === customDays
      ? `${inboundDaysMin}-${inboundDaysMax}`
      : inboundDaysOptions().find(({ value }) => value === inboundDays)?.label
  return [
    storage.length && `${$t('text.freeStorageDays')}:${storage.join(',')}`,
    days && `${$t('text.arriveWarehouseDays')}:${days}`,
  ]
    .filter(Boolean)
    .join(';')
}
