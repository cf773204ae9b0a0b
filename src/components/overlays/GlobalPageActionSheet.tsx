/*
 * Connects the action sheet to events: a show event stores the options and opens the sheet.
 */
import { useEffect, useState } from 'react'

import { $off, $on } from '@/base/events'
import { PAGE_ACTION_SHEET_EVENT, type PageActionSheetOptions } from '@/utils/pageActionSheet'

import { PageActionSheet } from './PageActionSheet'

export function GlobalPageActionSheet() {
  const [visible, setVisible] = useState(false)
  const [options, setOptions] = useState<PageActionSheetOptions>({ itemList: [] })

  useEffect(() => {
    const name = `${PAGE_ACTION_SHEET_EVENT}_SHOW`
    const show = (next?: PageActionSheetOptions) => {
      // A request without items is ignored and leaves a sheet that is already open unchanged.
      if (!next?.itemList?.length) return
      setOptions(next)
      setVisible(true)
    }
    $on(name, show)
    return () => $off(name, show)
  }, [])

  // Closing changes only `visible`. The options remain until the next request, so the sheet
  // doesn't lose its items while it closes.
  return <PageActionSheet visible={visible} options={options} onClose={() => setVisible(false)} />
}
