import { $emit } from '@/base/events'

import { findBridge, listenTo, type EventBridge } from './bridges'

interface MiniProgramOptions {
  /** Path of the mini program's first page. */
  redirectPath: string
  [name: string]: unknown
}

/**
 * Native module that runs mini programs. Emits `onMiniProgramEvent` with the type and data of each event of a mini
 * program.
 */
interface MiniProgramRuntime extends EventBridge {
  open(id: string, options: MiniProgramOptions): Promise<unknown>
  /** Android: `registerEvents` must resolve before the first subscription. */
  registerEvents(): Promise<void>
}

export const findMiniPrograms = () => findBridge<MiniProgramRuntime>('MiniProgramBridge')

/** Listens to events of one type, or to all events with "*". */
export const listenToMiniPrograms = (
  runtime: MiniProgramRuntime,
  eventType: string,
  listener: (event: unknown) => void,
) =>
  listenTo<{ type: string; event: unknown }>(runtime, 'onMiniProgramEvent', ({ type, event }) => {
    if (eventType === '*' || eventType === type) listener(event)
  })

/**
 * Opens a page of a mini program. Builds without the native module show only the path on a screen of the app, not the
 * options, since these contain the member's token.
 */
export async function openMiniProgram(id: string, options: MiniProgramOptions) {
  const runtime = findMiniPrograms()
  if (runtime) await runtime.open(id, options)
  else $emit('MINI_PROGRAM_OPEN', { path: options.redirectPath.split('?')[0] })
}
