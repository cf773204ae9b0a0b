/*
 * Opens the native iOS action sheet with the cancel button after the items, so with two items
 * index 2 calls `cancel`.
 */
import { ActionSheetIOS } from 'react-native'

import type { PageActionSheetOptions } from './pageActionSheet'

export function showSystemSheet({ itemList, success, cancel }: PageActionSheetOptions) {
  ActionSheetIOS.showActionSheetWithOptions(
    { title: '请选择', options: [...itemList, '取消'], cancelButtonIndex: itemList.length },
    (tapIndex) => (tapIndex === itemList.length ? cancel?.() : success?.({ tapIndex })),
  )
}
