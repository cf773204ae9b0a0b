import { $emit } from '@/base/events'

import { findBridge } from './bridges'

interface MiniProgramOptions {
  /** The page to show first. */
  redirectPath: string
  [name: string]: unknown
}

export interface MiniProgramSubscription {
  remove(): void
}

interface MiniProgramRuntime {
  open(id: string, options: MiniProgramOptions): Promise<unknown>
  /** Must have ended before the first subscription on Android. */
  registerEvents(): Promise<void>
  subscribe(eventType: string, listener: (event: unknown) => void): MiniProgramSubscription
}

export const findMiniPrograms = () => findBridge<MiniProgramRuntime>('MiniProgramBridge')

/**
 * Opens a page in the embedded mini-program runtime. A build without one names the page on a screen of its own,
 * which hears of the path only: the options hold the member's token.
 */
export function openMiniProgram(id: string, options: MiniProgramOptions) {
  const runtime = findMiniPrograms()
  if (!runtime) return $emit('MINI_PROGRAM_OPEN', { path: options.redirectPath.split('?')[0] })
  runtime.open(id, options).catch((error) => console.warn('A mini program did not open:', String(error)))
}
