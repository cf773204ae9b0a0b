/*
 * Looks up the native push bridge on each call. Without one, callers get `false`, an empty ID or
 * no subscription instead of an error.
 */
import { findBridge, listenTo, type EventBridge } from './bridges'

interface PushBridge extends EventBridge {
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

/** Id of this device at the push service. Empty string until the service has assigned one. */
export const getPushClientId = async () => (await findPush()?.getClientId())?.trim() ?? ''

/**
 * Returns the subscription from `listenTo`, or a falsy value without a bridge, so callers must
 * check it before they call `remove()`.
 */
export function listenToPush<Message extends object>(event: PushEvent, listener: (message: Message) => void) {
  const bridge = findPush()
  return bridge && listenTo(bridge, event, listener)
}
