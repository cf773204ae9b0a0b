import { NativeEventEmitter, NativeModules, type NativeModule } from 'react-native'

const replacements = new Map<string, object>()

/** Replaces a native module by `bridge`. Without `bridge`, the native module is used again. */
export function registerBridge(name: string, bridge?: object) {
  if (bridge) replacements.set(name, bridge)
  else replacements.delete(name)
}

/** Returns the first of these native modules that the build contains. */
export function findBridge<Bridge extends object>(...names: string[]): Bridge | undefined {
  for (const name of names) {
    const bridge = replacements.get(name) ?? (NativeModules as Record<string, object | undefined>)[name]
    if (bridge) return bridge as Bridge
  }
}

/**
 * Subscribes to an event of a native module. Needed for repeated events: native modules can call a callback only once.
 */
export const listenTo = <Message>(
  bridge: NativeModule,
  event: string,
  listener: (message: Message) => void,
) => new NativeEventEmitter(bridge).addListener(event, listener)
