import { createElement, useEffect, useState, type ComponentType } from 'react'
import { View } from 'react-native'

import { retryChunk, chunkErrorText } from '@/utils/chunkErrors'

import { LoadStatus } from '../LoadStatus'
import { defaultWidth, type HtmlRenderProps } from './htmlProps'

let loaded: ComponentType<HtmlRenderProps> | undefined

/** Loads the chunk with the renderers. Afterwards, HTML has its final height from the first render on. */
export const loadHtmlRenderers = async () => (loaded ??= (await import('./HtmlRenderers')).default)

/**
 * Renders HTML of a back end at a given width, without running any of its scripts. The renderers are a chunk of their
 * own, loaded with the first HTML.
 */
export function HtmlRender(props: HtmlRenderProps) {
  const [renderer, setRenderer] = useState(() => loaded)
  const [failed, setFailed] = useState(false)

  useEffect(() => {
    if (renderer || failed) return
    loadHtmlRenderers().then(
      (found) => setRenderer(() => found),
      (error) => {
        console.warn('The HTML renderer failed to load:', String(error))
        setFailed(true)
      },
    )
  }, [renderer, failed])

  if (renderer) return createElement(renderer, props)
  return (
    <View style={{ width: props.width ?? defaultWidth }}>
      {failed ? (
        <LoadStatus text={chunkErrorText()} onRetry={() => retryChunk(() => setFailed(false))} />
      ) : null}
    </View>
  )
}
