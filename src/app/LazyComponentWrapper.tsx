import { Component, createElement, useEffect, useState, type ComponentType, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenLoader } from '@/components/screenMap'
import { Spinner } from '@/components/Spinner'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { retryChunk, chunkErrorText } from '@/utils/chunkErrors'

const loaded = new Map<ScreenLoader, ComponentType<any>>()

/** Loads a screen's chunk, once for all callers. */
export async function loadScreen(load: ScreenLoader) {
  const screen = loaded.get(load) ?? (await load()).default
  loaded.set(load, screen)
  return screen
}

/** Shows a loading view until the screen's chunk has loaded. */
export function LazyComponentWrapper({
  Component: load,
  ...props
}: {
  Component: ScreenLoader
  [name: string]: unknown
}) {
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>(loaded.has(load) ? 'ready' : 'loading')

  useEffect(() => {
    if (state !== 'loading') return
    let isMounted = true
    loadScreen(load).then(
      () => isMounted && setState('ready'),
      (error) => {
        console.warn('A screen did not load:', String(error))
        if (isMounted) setState('failed')
      },
    )
    return () => {
      isMounted = false
    }
  }, [load, state])

  const screen = loaded.get(load)
  if (state === 'ready' && screen) {
    return <ScreenBoundary>{createElement(screen, props)}</ScreenBoundary>
  }
  if (state === 'failed') return <ErrorView retry={() => setState('loading')} />
  return (
    <View style={styles.full} accessibilityLabel={$t('messages.loading')}>
      <Spinner silent size="large" />
      <Txt style={styles.text}>{$t('messages.loading')}</Txt>
    </View>
  )
}

function ErrorView({ retry }: { retry: () => void }) {
  return (
    <View style={styles.screen}>
      <ScreenHeader />
      <View style={styles.full}>
        <Txt style={styles.text}>{chunkErrorText()}</Txt>
        <PrimaryButton text={$t('actions.refresh')} onPress={() => retryChunk(retry)} style={styles.button} />
      </View>
    </View>
  )
}

/** Limits a crash to its screen: the member can retry or go back. */
class ScreenBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  state = { failed: false }

  static getDerivedStateFromError = () => ({ failed: true })

  componentDidCatch(error: Error) {
    console.error('A screen crashed:', error.message)
  }

  render() {
    return this.state.failed ? (
      <ErrorView retry={() => this.setState({ failed: false })} />
    ) : (
      this.props.children
    )
  }
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  full: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.xl,
    backgroundColor: colors.surface,
  },
  text: { ...type.body, color: colors.textSoft, marginTop: space.m, textAlign: 'center' },
  button: { marginTop: space.l },
})
