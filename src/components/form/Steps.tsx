/*
 * Draws numbered steps as a column or a row of circles, each with a title and a description.
 * `active` alone decides how a step looks: lower indexes are done, the equal one is current, and
 * higher ones stay grey. The component holds no state, so the parent moves the progress by passing
 * another `active`. Circle, text and gap sizes come from one table by `size` and pass through
 * `tpx` on each render.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { getTransfersTextByKey } from '@/services/translation'

import { colors } from '../style'
import { Txt } from '../Txt'

export interface StepOption {
  title?: string
  desc?: string
}

export interface StepsProps {
  options: StepOption[]
  /** Index of the current step. */
  active?: number
  activeColor?: string
  size?: 'small' | 'medium' | 'large'
  showConnectors?: boolean
  orientation?: 'vertical' | 'horizontal'
}

const sizes: Record<string, { circle: number; digit: number; title: number; desc: number; gap: number }> = {
  small: { circle: 16, digit: 10, title: 12, desc: 10, gap: 5 },
  medium: { circle: 20, digit: 12, title: 14, desc: 12, gap: 7.5 },
  large: { circle: 28, digit: 14, title: 16, desc: 14, gap: 10 },
}

/** Numbered steps, with a tick for completed ones. Also used as a timeline. */
export function Steps({
  options,
  active = -1,
  activeColor = colors.accent,
  size = 'medium',
  showConnectors = true,
  orientation = 'vertical',
}: StepsProps) {
  // A `size` that isn't in the table, possible if the value comes from untyped data, falls back to
  // medium instead of failing on the destructuring.
  const { circle, digit, title, desc, gap } = sizes[size] ?? sizes.medium
  const diameter = tpx(circle)
  const isRow = orientation === 'horizontal'

  return (
    <View role="list" style={isRow ? styles.across : styles.down}>
      {options.map((option, index) => {
        // With `active` 1 and three options, step 0 shows a tick, step 1 is coloured and shows
        // "2", and step 2 is grey and shows "3". The default -1 reaches no step; `active` equal to
        // the number of options ticks them all.
        const isReached = index <= active
        const isDone = index < active
        // The line belongs to the step it leaves, so it is coloured only once that step is done.
        // In a column it starts at the lower edge of the circle and, for a diameter of 20, at left
        // 9.5, which centres its width of 1.
        const line = {
          backgroundColor: isDone ? activeColor : '#eeeeee',
          left: diameter / 2 - 0.5,
          top: diameter,
        }
        // The last step has no line because nothing follows it. In a column the line is as tall as
        // its step, so it ends behind the next circle, which is drawn later and covers it.
        return (
          <View role="listitem" key={index} style={isRow ? styles.column : styles.step}>
            {showConnectors && index < options.length - 1 ? (
              <View style={[styles.connector, line, isRow ? styles.wide : styles.high]} />
            ) : null}
            <View
              style={[
                styles.circle,
                { width: diameter, height: diameter, backgroundColor: isReached ? activeColor : '#eeeeee' },
              ]}
            >
              <Txt
                style={{
                  fontSize: tpx(digit),
                  fontWeight: isDone ? 'bold' : '500',
                  color: isReached ? '#fff' : '#666',
                }}
              >
                {isDone ? '✓' : index + 1}
              </Txt>
            </View>
            <View style={[styles.content, { marginLeft: isRow ? 0 : tpx(gap) }]}>
              <Txt
                style={{
                  fontSize: tpx(title),
                  lineHeight: tpx(title) * 1.4,
                  marginBottom: tpx(4),
                  color: isReached ? activeColor : '#666',
                }}
              >
                {getTransfersTextByKey(option.title)}
              </Txt>
              <Txt style={{ fontSize: tpx(desc), lineHeight: tpx(desc) * 1.3, color: '#999' }}>
                {getTransfersTextByKey(option.desc)}
              </Txt>
            </View>
          </View>
        )
      })}
    </View>
  )
}

/**
 * These distances are scaled once, when the module loads.
 */
const styles = StyleSheet.create({
  down: { paddingLeft: tpx(10) },
  across: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'flex-start' },
  step: { flexDirection: 'row', paddingBottom: tpx(15) },
  column: { flex: 1, alignItems: 'center', paddingHorizontal: tpx(5) },
  circle: { borderRadius: 999, alignItems: 'center', justifyContent: 'center', marginBottom: tpx(15) },
  content: { flexShrink: 1 },
  connector: { position: 'absolute' },
  high: { width: 1, height: '100%' },
  wide: { height: 1, width: '100%' },
})
