/*
 * Asks for an action sheet by emitting an event; nothing is drawn here. The shortcuts build the
 * options and pass them to `showPageActionSheet`, unwrapping the tapped index for `choose`.
 */
import { $emit, type Events } from '@/base/events'

export type PageActionSheetOptions = Events['PAGE_ACTION_SHEET_SHOW'] & {
  /** Android: shows the first two items in a dialog instead of a sheet. */
  isAndroidAlert?: boolean
}

type Choose = (tapIndex: number) => void

export const PAGE_ACTION_SHEET_EVENT = 'PAGE_ACTION_SHEET'

export function showPageActionSheet(options: PageActionSheetOptions) {
  $emit(`${PAGE_ACTION_SHEET_EVENT}_SHOW`, options)
}

export function showSimpleActionSheet(itemList: string[], choose?: Choose, cancel?: () => void) {
  // Without `choose`, `success` stays undefined instead of becoming a function that would call
  // nothing.
  showPageActionSheet({ itemList, success: choose && (({ tapIndex }) => choose(tapIndex)), cancel })
}

export function showTitledActionSheet(
  title: string,
  itemList: string[],
  choose?: Choose,
  cancel?: () => void,
) {
  showPageActionSheet({ title, itemList, success: choose && (({ tapIndex }) => choose(tapIndex)), cancel })
}

export function showDestructiveActionSheet(
  itemList: string[],
  destructiveButtonIndex: number,
  choose?: Choose,
  cancel?: () => void,
) {
  // Outside the options object TypeScript can't infer the parameter, so its type is spelled out.
  const success = choose && (({ tapIndex }: { tapIndex: number }) => choose(tapIndex))
  showPageActionSheet({ itemList, destructiveButtonIndex, success, cancel })
}
