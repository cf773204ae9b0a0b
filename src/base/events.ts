import { EventEmitter } from 'eventemitter3'

type Listener<Payload> = (payload: Payload) => void

const emitter = new EventEmitter()

// Messages for the member must not get lost while the overlays that draw them are not there yet.
const heldNames = ['PAGE_TOAST_SHOW', 'PAGE_ALERT_SHOW']
const held = new Map<string, unknown[]>()

export function $on<Payload = void>(name: string, listener: Listener<Payload>) {
  emitter.on(name, listener)
  for (const payload of held.get(name) ?? []) listener(payload as Payload)
  held.delete(name)
  return () => $off(name, listener)
}

export function $once<Payload = void>(name: string, listener: Listener<Payload>) {
  emitter.once(name, listener)
  return () => $off(name, listener)
}

export function $off<Payload = void>(name: string, listener?: Listener<Payload>) {
  emitter.off(name, listener)
}

export function $emit(name: string, payload?: unknown) {
  const heard = emitter.emit(name, payload)
  if (!heard && heldNames.includes(name)) held.set(name, [...(held.get(name) ?? []), payload].slice(-3))
}
