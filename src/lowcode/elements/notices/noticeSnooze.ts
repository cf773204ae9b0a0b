import { localStorage } from '@/base/storage'

const key = 'unOpenTime'
const threeDays = 3 * 24 * 60 * 60 * 1000

/** Whether the popup with a notice may open by itself. Members can turn this off for three days. */
export const canOpenAutomatically = () => Date.now() - Number(localStorage.getItem(key) ?? 0) > 0

export const snoozeNotices = () => localStorage.setItem(key, String(Date.now() + threeDays))
