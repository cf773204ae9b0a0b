import type { NativeModule } from 'react-native'

import { $emit } from '@/base/events'

import { findBridge, listenTo } from './bridges'

interface MiniProgramOptions {
  /** The page to show first. */
  redirectPath: string
  [name: string]: unknown
}

/** Sends `onMiniProgramEvent` with each event of a mini program and its type. */
interface MiniProgramRuntime extends NativeModule {
  open(id: string, options: MiniProgramOptions): Promise<unknown>
  /** Must have ended before the first subscription on Android. */
  registerEvents(): Promise<void>
}

export const findMiniPrograms = () => findBridge<MiniProgramRuntime>('MiniProgramBridge')

/** Hears the events of one type, or with "*" all of them. */
export const listenToMiniPrograms = (
  runtime: MiniProgramRuntime,
  eventType: string,
  listener: (event: unknown) => void,
) =>
  listenTo<{ type: string; event: unknown }>(runtime, 'onMiniProgramEvent', ({ type, event }) => {
    if (eventType === '*' || eventType === type) listener(event)
  })

/**
 * Opens a page in the embedded mini-program runtime. A build without one names the page on a screen of its own,
 * which hears of the path only: the options hold the member's token.
 */
export async function openMiniProgram(id: string, options: MiniProgramOptions) {
  const runtime = findMiniPrograms()
  if (runtime) await runtime.open(id, options)
  else $emit('MINI_PROGRAM_OPEN', { path: options.redirectPath.split('?')[0] })
}
