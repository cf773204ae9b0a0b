import { useEffect, useState, type ReactNode } from 'react'
import { Animated, Platform, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Txt } from '@/components/Txt'
import type { ClickAction } from '@/config/stateTypes'

import { ClickArea } from '../ClickArea'
import { CustomerLayout } from '../CustomerLayout'
import type { ElementViewProps } from '../pageDesign'

interface RowEntry {
  title?: string
  link?: ClickAction
  [field: string]: unknown
}

interface RowCategoryConfig {
  categoryConfigs?: RowEntry[]
  designId?: string | number
  /** Design of a row, as JSON. */
  designData?: string
  isAnimationIn?: boolean
  /** Seconds before the first row slides in. */
  isAnimationInDelay?: number
}

const noEntries: RowEntry[] = []

/** A list whose rows share one custom layout. The layout finds the fields of its entry in `rowCategory`. */
export function RowCategory({ config, bindData }: ElementViewProps<RowCategoryConfig>) {
  const { designId, designData, isAnimationIn } = config
  const categoryConfigs = config.categoryConfigs ?? noEntries
  const delay = (config.isAnimationInDelay ?? 0) * 1000
  if (!designId) return <Txt>请在后台选好设计组件</Txt>
  return (
    <View key={designData}>
      {categoryConfigs.map((entry, idx) => (
        <SlideIn key={idx} entries={categoryConfigs} delay={isAnimationIn ? delay + idx * 100 : undefined}>
          <CustomerLayout
            setPagesStr={designData}
            bindData={{ ...bindData, rowCategory: { ...entry, idx } }}
            disabled
          />
          {entry.link?.value ? (
            <ClickArea action={entry.link} label={entry.title} style={styles.over} />
          ) : null}
        </SlideIn>
      ))}
    </View>
  )
}

interface SlideInProps {
  /** Entries of the list. The animation starts again if they change. */
  entries: RowEntry[]
  /** Delay of the animation in ms. `undefined`: no animation. */
  delay?: number
  children: ReactNode
}

function SlideIn({ entries, delay, children }: SlideInProps) {
  const [progress] = useState(() => new Animated.Value(0))

  useEffect(() => {
    if (delay === undefined) return
    progress.setValue(0)
    const run = Animated.timing(progress, {
      toValue: 1,
      duration: 400,
      delay,
      useNativeDriver: Platform.OS !== 'web',
    })
    run.start()
    return () => run.stop()
  }, [progress, delay, entries])

  if (delay === undefined) return <View>{children}</View>
  const shift = progress.interpolate({ inputRange: [0, 1], outputRange: [tpx(-30), 0] })
  return (
    <Animated.View style={{ opacity: progress, transform: [{ translateX: shift }] }}>
      {children}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  // Older browsers: an empty button has no width without this.
  over: { ...StyleSheet.absoluteFill, width: '100%' },
})
