/*
 * Finds the goods id behind a short link by loading it in a hidden web view and reading each URL
 * it reports. A parent calls `follow` through the ref; this stores a resolver in `pending` and
 * sets `url`, which mounts the web view. Navigation, load errors, the timeout, a newer link and
 * unmounting all end in that resolver. Failure gives an empty string, not a rejection.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { WebView } from 'react-native-webview'

import { allowsWebUrls } from '../webview/navigationFilter'
import { parseGoodsIdUrl } from './goodsLink'
import type { ShortLinkFollowerProps } from './shortLinkTypes'

const timeoutMs = 10_000
const maxSteps = 4

/** Follows short links in an invisible web view until a URL contains a goods id. */
export function ShortLinkFollower({ ref }: ShortLinkFollowerProps) {
  const [url, setUrl] = useState('')
  const steps = useRef(0)
  // Resolver of the link in progress, undefined when idle, so events that arrive after a result
  // have no effect.
  const pending = useRef<((id: string) => void) | undefined>(undefined)
  const end = (id: string) => pending.current?.(id)

  useImperativeHandle(
    ref,
    () => ({
      follow: (next) =>
        new Promise((resolve) => {
          // Only one link is followed at a time: a new link cancels the previous one.
          pending.current?.('')
          steps.current = 0
          const timer = setTimeout(() => pending.current?.(''), timeoutMs)
          pending.current = (id) => {
            // The timer looks up `pending` only when it fires, so a timer left running could
            // cancel a later link.
            clearTimeout(timer)
            pending.current = undefined
            setUrl('')
            resolve(id)
          }
          setUrl(next)
        }),
    }),
    [],
  )
  // Unmounting resolves a waiting caller with an empty string, as its promise would otherwise stay
  // open.
  useEffect(() => () => pending.current?.(''), [])

  if (!url) return null
  return (
    <View
      style={styles.hidden}
      pointerEvents="none"
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
    >
      <WebView
        source={{ uri: url }}
        // Without "*", other URLs would open an app before `onShouldStartLoadWithRequest` is called.
        originWhitelist={['*']}
        scalesPageToFit={false}
        allowsInlineMediaPlayback
        mediaPlaybackRequiresUserAction={false}
        onShouldStartLoadWithRequest={allowsWebUrls}
        onNavigationStateChange={(state) => {
          // Counts state reports, not redirects: one page load can report both its start and its
          // end.
          steps.current += 1
          const id = parseGoodsIdUrl(state.url)
          if (id || steps.current >= maxSteps) end(id)
        }}
        onError={() => end('')}
        onHttpError={() => end('')}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  hidden: { position: 'absolute', top: -1000, left: -1000, width: 1, height: 1, opacity: 0 },
})
