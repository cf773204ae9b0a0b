/*
 * Turns show and hide events into the visibility and text of one shared loading overlay.
 */
import { useEffect, useState } from 'react'

import { $off, $on } from '@/base/events'

import { PageLoading } from './PageLoading'

const defaultText = '加载中...'

/** Loading overlay of `showPageLoading` and `hidePageLoading`. */
export function GlobalPageLoading() {
  const [visible, setVisible] = useState(false)
  const [text, setText] = useState(defaultText)

  useEffect(() => {
    const show = (request?: { text?: string }) => {
      // A missing or empty text gives the default, so the text of an earlier request doesn't
      // reappear.
      setText(request?.text || defaultText)
      setVisible(true)
    }
    // Requests aren't counted: one hide event closes the overlay, however many show events came
    // before.
    const hide = () => setVisible(false)
    $on('PAGE_LOADING_SHOW', show)
    $on('PAGE_LOADING_HIDE', hide)
    return () => {
      $off('PAGE_LOADING_SHOW', show)
      $off('PAGE_LOADING_HIDE', hide)
    }
  }, [])

  return <PageLoading visible={visible} text={text} />
}
