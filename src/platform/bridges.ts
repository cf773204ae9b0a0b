import { NativeEventEmitter, NativeModules, type NativeModule } from 'react-native'

const standIns = new Map<string, object>()

/** Puts a bridge in the place of a native module; without one the module itself counts again. */
export function registerBridge(name: string, bridge?: object) {
  if (bridge) standIns.set(name, bridge)
  else standIns.delete(name)
}

/** The first of these native modules that this build has. */
export function findBridge<Bridge extends object>(...names: string[]): Bridge | undefined {
  for (const name of names) {
    const bridge = standIns.get(name) ?? (NativeModules as Record<string, object | undefined>)[name]
    if (bridge) return bridge as Bridge
  }
}

/** Hears what a native module tells more than once: a callback that is handed to it may run a single time. */
export const listenTo = <Message>(
  bridge: NativeModule,
  event: string,
  listener: (message: Message) => void,
) => new NativeEventEmitter(bridge).addListener(event, listener)
