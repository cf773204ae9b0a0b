import { createElement, useEffect, useState, type ComponentType } from 'react'
import { View } from 'react-native'

import { retryChunk, chunkErrorText } from '@/utils/chunkErrors'

import { LoadStatus } from '../LoadStatus'
import { defaultWidth, type HtmlRenderProps } from './htmlProps'

let loaded: ComponentType<HtmlRenderProps> | undefined

/** Fetches the renderers. What is shown from then on has its height at once. */
export const loadHtmlWays = async () => (loaded ??= (await import('./HtmlWays')).default)

/**
 * Shows a piece of HTML from a back end at a given width. None of it runs. Its renderers are heavy: they come
 * with the first piece that is shown.
 */
export function HtmlRender(props: HtmlRenderProps) {
  const [ways, setWays] = useState(() => loaded)
  const [failed, setFailed] = useState(false)

  useEffect(() => {
    if (ways || failed) return
    loadHtmlWays().then(
      (found) => setWays(() => found),
      (error) => {
        console.warn('The HTML renderer did not load:', String(error))
        setFailed(true)
      },
    )
  }, [ways, failed])

  if (ways) return createElement(ways, props)
  return (
    <View style={{ width: props.width ?? defaultWidth }}>
      {failed ? (
        <LoadStatus text={chunkErrorText()} onRetry={() => retryChunk(() => setFailed(false))} />
      ) : null}
    </View>
  )
}
