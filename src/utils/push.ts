import dayjs from 'dayjs'
import { Platform } from 'react-native'

import { $emit } from '@/base/events'
import { parseRecord } from '@/base/json'
import { isGetuiSdk } from '@/config/site'
import { getMobileModel } from '@/platform/device'
import { getPushClientId, hasPush, listenToPush, pushEvents, type PushEvent } from '@/platform/push'
import { mainApi } from '@/services/mainApi'

import { navigationService } from './navigationService'

export interface PushMessagePayload {
  /** The address of a page. */
  path?: string
  msgCategory?: number | string
}

/** One shape for all events of the push service. */
interface PushRecord {
  /** JSON of a message. */
  payload?: string
  title?: string
  /** JSON of a message, or free text. */
  content?: string
  clientId?: string
}

interface PushSubscription {
  remove(): void
}

type PushListener = (record: PushRecord) => void

function isPushOff(): boolean {
  if (!isGetuiSdk) console.info('Getui SDK is not enabled')
  else if (Platform.OS === 'web') console.info('Getui SDK is not supported on web platform')
  else return false
  return true
}

/** Listens to one event of the push service, or with "*" to all. */
export function addGetuiMessageListener(
  event: PushEvent | '*',
  listener: PushListener,
): PushSubscription | undefined {
  if (isPushOff()) return
  if (!hasPush()) {
    console.warn('Getui event emitter is not available')
    return
  }
  // Some events come without a record.
  const hear = (record?: PushRecord | null) => listener(record ?? {})
  const subscriptions = (event === '*' ? pushEvents : [event]).map((name) => listenToPush(name, hear))
  return { remove: () => subscriptions.forEach((subscription) => subscription?.remove()) }
}

export const removeGetuiMessageListener = (subscription?: PushSubscription) => subscription?.remove()

/**
 * Messages open their page after a moment. One may be reported several times, when it arrives and when it is tapped;
 * the navigation opens nothing that is on top already.
 */
const openSoon = (open: () => void) => setTimeout(open, 1000)

export function handleMessageNavigation(payload?: PushMessagePayload) {
  const path = payload?.path
  if (path) openSoon(() => navigationService.navigate('WebView', { url: path }))
  else if (Number(payload?.msgCategory) === 1) openSoon(() => navigationService.navigate('PackageManage'))
  else if (Number(payload?.msgCategory) === 3) $emit('openDzClientChat')
  else if (payload?.msgCategory !== undefined) console.info('Chat message category:', payload.msgCategory)
}

function handlePushRecord({ payload, title, content }: PushRecord) {
  if (payload) {
    const message = parseRecord<PushMessagePayload>(payload)
    if (message) handleMessageNavigation(message)
    else console.warn('Failed to parse message data')
  }
  // Free text leads nowhere.
  if (title && content) handleMessageNavigation(parseRecord<PushMessagePayload>(content))
}

/** Lets messages open their pages for as long as the root shows. */
export const appNotifyInit = () => addGetuiMessageListener('*', handlePushRecord)

async function saveDevice(userId: string, cid: string) {
  const mobileModel = getMobileModel()
  const lastLoginTime = dayjs().format('YYYY-MM-DD HH:mm:00')
  const save = (id?: string | number) =>
    mainApi.modifyUserDevice({ param: { ...(id !== undefined && { id }), cid, mobileModel, lastLoginTime } })

  let id: string | number | undefined
  try {
    id = (await mainApi.getUserDeviceList({ param: { userId, cid, mobileModel } })).data?.[0]?.id
  } catch (error) {
    console.warn('getUserDeviceList failed, creating new device record:', String(error))
  }
  try {
    await save(id)
  } catch (error) {
    // A known record can be saved twice; an unknown one might be created twice.
    if (id === undefined) throw error
    await save(id)
  }
}

async function registerDevice(userId: string | number | undefined): Promise<void> {
  if (isPushOff()) return
  if (!userId) return console.warn('User ID is required to set CID')
  if (!hasPush()) return console.warn('GetuiBridge native module not found')
  try {
    const cid = await getPushClientId()
    if (cid) await saveDevice(String(userId), cid)
    else console.warn('Getui CID is empty, please wait for SDK initialization')
  } catch (error) {
    console.warn('Failed to set Getui CID:', String(error))
  }
}

/** Lets the back end reach the signed-in member on this device. Nobody waits for it, and it never fails. */
export const setCid = registerDevice

/** The same for a member who signed in at the mall. */
export const setMallCid = registerDevice
