import { NativeEventEmitter, NativeModules } from 'react-native'

/** Methods of a native module that emits events. React Native calls them when listeners are added or removed. */
export interface EventBridge {
  addListener(event: string): void
  removeListeners(count: number): void
}

const replacements = new Map<string, object>()

/** Replaces a native module by `bridge`, for instance in tests. Without `bridge`, restores the native module. */
export function registerBridge(name: string, bridge?: object) {
  if (bridge) replacements.set(name, bridge)
  else replacements.delete(name)
}

/** Returns the first native module of `names` that the build contains. */
export function findBridge<Bridge extends object>(...names: string[]): Bridge | undefined {
  for (const name of names) {
    const bridge = replacements.get(name) ?? (NativeModules as Record<string, object | undefined>)[name]
    if (bridge) return bridge as Bridge
  }
}

/**
 * Subscribes to an event of a native module. Callbacks don't work for repeated events, since native modules can call
 * them only once.
 */
export const listenTo = <Message extends object>(
  bridge: EventBridge,
  event: string,
  listener: (message: Message) => void,
) => new NativeEventEmitter<Record<string, [Message]>>(bridge).addListener(event, listener)
