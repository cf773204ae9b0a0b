import dayjs from 'dayjs'
import { Platform } from 'react-native'

import { $emit } from '@/base/events'
import { parseRecord } from '@/base/json'
import { isGetuiSdk } from '@/config/site'
import { getMobileModel } from '@/platform/device'
import { getPushClientId, hasPush, listenToPush, pushEvents, type PushEvent } from '@/platform/push'
import { mainApi } from '@/services/mainApi'

import { navigationService } from './navigationService'
import { notifyListsChanged } from './notifyListsChanged'

export interface PushMessagePayload {
  /** URL that the message opens. */
  path?: string
  msgCategory?: number | string
}

/** Data of a push-service event. The fields depend on the event. */
interface PushRecord {
  /** JSON of a `PushMessagePayload`. */
  payload?: string
  title?: string
  /** JSON of a `PushMessagePayload`, or plain text. */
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

/** Listens to one event of the push service, or to all events with "*". */
export function addGetuiMessageListener(
  event: PushEvent | '*',
  listener: PushListener,
): PushSubscription | undefined {
  if (isPushOff()) return
  if (!hasPush()) {
    console.warn('Getui event emitter is not available')
    return
  }
  // Some events have no data.
  const handleEvent = (record?: PushRecord | null) => listener(record ?? {})
  const subscriptions = (event === '*' ? pushEvents : [event]).map((name) => listenToPush(name, handleEvent))
  return { remove: () => subscriptions.forEach((subscription) => subscription?.remove()) }
}

export const removeGetuiMessageListener = (subscription?: PushSubscription) => subscription?.remove()

/**
 * Opens the screen of a message after a delay. Duplicate events, such as "arrived" and "tapped", do no harm: `navigate`
 * ignores a screen that is already on top.
 */
const openAfterDelay = (open: () => void) => setTimeout(open, 1000)

export function handleMessageNavigation(payload?: PushMessagePayload) {
  const path = payload?.path
  if (path) openAfterDelay(() => navigationService.navigate('WebView', { url: path }))
  else if (Number(payload?.msgCategory) === 1)
    openAfterDelay(() => {
      notifyListsChanged()
      navigationService.navigate('PackageManage')
    })
  else if (Number(payload?.msgCategory) === 3) $emit('openDzClientChat')
  else if (payload?.msgCategory !== undefined) console.info('Chat message category:', payload.msgCategory)
}

function handlePushRecord({ payload, title, content }: PushRecord) {
  if (payload) {
    const message = parseRecord<PushMessagePayload>(payload)
    if (message) handleMessageNavigation(message)
    else console.warn('Failed to parse message data')
  }
  // If `content` is plain text, parsing returns `undefined`, and no screen opens.
  if (title && content) handleMessageNavigation(parseRecord<PushMessagePayload>(content))
}

/** Opens the screen of each push message. Returns the subscription, to be removed on unmount. */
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
    // An update can be retried safely, but a retried creation could leave a duplicate record.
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

/** Registers this device for push messages to the member. Never rejects, and need not be awaited. */
export const setCid = registerDevice

/** Registers this device for push messages to a member who signed in at the mall. */
export const setMallCid = registerDevice
