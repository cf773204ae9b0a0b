import type { NativeModule } from 'react-native'

import { findBridge, listenTo } from './bridges'

interface PushBridge extends NativeModule {
  getClientId(): Promise<string | undefined>
}

export const pushEvents = [
  'onReceiveMessageData',
  'onReceiveClientId',
  'onReceiveOnlineState',
  'onReceiveCommandResult',
  'onNotificationMessageArrived',
  'onNotificationMessageClicked',
] as const

export type PushEvent = (typeof pushEvents)[number]

const findPush = () => findBridge<PushBridge>('GetuiBridge')

export const hasPush = () => Boolean(findPush())

/** The id under which this device can be reached; empty until the push service has given one. */
export const getPushClientId = async () => (await findPush()?.getClientId())?.trim() ?? ''

export function listenToPush<Message>(event: PushEvent, listener: (message: Message) => void) {
  const bridge = findPush()
  return bridge && listenTo(bridge, event, listener)
}
