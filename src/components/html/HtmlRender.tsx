import { createElement, useEffect, useState, type ComponentType } from 'react'
import { View } from 'react-native'

import { defaultWidth, type HtmlRenderProps } from './htmlProps'

let loaded: ComponentType<HtmlRenderProps> | undefined

/**
 * Shows a piece of HTML from a back end at a given width. None of it runs. Its renderers are heavy: they come
 * with the first piece that is shown.
 */
export function HtmlRender(props: HtmlRenderProps) {
  const [ways, setWays] = useState(() => loaded)

  useEffect(() => {
    if (ways) return
    import('./HtmlWays').then(
      (found) => {
        loaded = found.default
        setWays(() => found.default)
      },
      (error) => console.warn('The HTML renderer did not load:', String(error)),
    )
  }, [ways])

  return ways ? createElement(ways, props) : <View style={{ width: props.width ?? defaultWidth }} />
}

export default HtmlRender
