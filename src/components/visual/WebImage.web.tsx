/*
 * Renders an `<img>` for callers that use the props of React Native's `Image`. The source and
 * style are converted first, and the browser's load and error events are then repackaged for the
 * callbacks. Mode `repeat` takes another path, a `div` with a tiled background, since an `<img>`
 * can't tile.
 */
import { useEffect, useEffectEvent, type CSSProperties, type Ref, type SyntheticEvent } from 'react'
import { StyleSheet } from 'react-native'

import type { WebImageEvent, WebImageProps } from './webImageProps'

/**
 * `cover` isn't listed because it is the fallback for modes without an entry.
 */
const fits: Record<string, CSSProperties['objectFit']> = {
  contain: 'contain',
  stretch: 'fill',
  center: 'none',
  repeat: 'none',
  none: 'none',
}

/**
 * `src` wins over `source`, and only the first entry of an array counts. A number, as `require`
 * returns for an asset, gives undefined. `typeof null` is 'object' too, hence the `?.`.
 */
function urlOf({ src, source }: WebImageProps): string | undefined {
  if (src) return src
  const first = Array.isArray(source) ? source[0] : source
  if (typeof first === 'string') return first
  return typeof first === 'object' ? first?.uri : undefined
}

/** Flattens a React Native style and removes empty entries, which an element's `style` doesn't accept. */
function elementStyle(style: WebImageProps['style']): CSSProperties {
  const entries = Object.entries(StyleSheet.flatten(style) ?? {})
  return Object.fromEntries(entries.filter(([, value]) => value !== null && value !== undefined))
}

function imageEvent(
  type: WebImageEvent['type'],
  element: HTMLImageElement,
  nativeEvent: WebImageEvent['nativeEvent'],
): WebImageEvent {
  return {
    type,
    nativeEvent,
    currentTarget: element,
    target: element,
    bubbles: false,
    cancelable: false,
    defaultPrevented: false,
    isTrusted: false,
    eventPhase: 0,
    preventDefault() {},
    stopPropagation() {},
    timeStamp: Date.now(),
  }
}

/** `<img>` element with the props and events of React Native's `Image`. */
export function WebImage(props: WebImageProps) {
  const { ref, src, source, style, resizeMode = 'cover', testID, nativeID, width, height, ...rest } = props
  const { onLoad, onError, onLoadStart, onLoadEnd, ...attributes } = rest
  const url = urlOf(props)
  // The style is spread last, so an `objectFit` in it overrides `resizeMode`.
  const imageStyle: CSSProperties = { objectFit: fits[resizeMode] ?? 'cover', ...elementStyle(style) }

  const notifyLoadStart = useEffectEvent(() => onLoadStart?.())
  // The effect depends on this boolean and not on the callback, so a rerender with a new
  // `onLoadStart` function doesn't report the start again.
  const hasLoadStart = Boolean(url && onLoadStart)
  useEffect(() => {
    if (hasLoadStart) notifyLoadStart()
  }, [hasLoadStart])

  if (resizeMode === 'repeat' && url) {
    // These attributes belong to an `<img>` and must not reach the `div`.
    const { alt: _alt, srcSet: _set, crossOrigin: _origin, referrerPolicy: _policy, ...others } = attributes
    // A `div` has no natural size, so it takes the props, then the style, then the full width and
    // height. `JSON.stringify` quotes the URL; otherwise a parenthesis in it would end `url(`
    // early.
    const background: CSSProperties = {
      width: width ?? imageStyle.width ?? '100%',
      height: height ?? imageStyle.height ?? '100%',
      background: `url(${JSON.stringify(url)}) center repeat`,
    }
    return <div id={nativeID} data-testid={testID} style={{ ...imageStyle, ...background }} {...others} />
  }
  return (
    <img
      ref={ref as Ref<HTMLImageElement>}
      src={url}
      alt=""
      id={nativeID}
      data-testid={testID}
      width={width}
      height={height}
      style={imageStyle}
      onLoad={({ currentTarget: element }: SyntheticEvent<HTMLImageElement>) => {
        // The natural size is that of the image file, not the size at which it is displayed.
        const size = { width: element.naturalWidth, height: element.naturalHeight, uri: element.src }
        onLoad?.(imageEvent('load', element, { source: size }))
        onLoadEnd?.()
      }}
      onError={({ currentTarget: element }: SyntheticEvent<HTMLImageElement>) => {
        const error = new Error(`Failed to load image: ${element.src}`)
        onError?.(imageEvent('error', element, { error }))
        onLoadEnd?.()
      }}
      {...attributes}
    />
  )
}
