/*
 * Draws a gradient with expo-linear-gradient, which needs at least two colours, so a single colour
 * is passed twice. An empty `locations` becomes undefined. With `useAngle`, points computed from
 * the angle replace `start` and `end`.
 */
import { LinearGradient as SystemGradient } from 'expo-linear-gradient'

import { pointsOfAngle, type LinearGradientProps } from './gradient'

type Several<Entry> = readonly [Entry, Entry, ...Entry[]]

export function LinearGradient({
  colors,
  locations,
  start = { x: 0, y: 0 },
  end = { x: 0, y: 1 },
  useAngle = false,
  angle = 0,
  ...props
}: LinearGradientProps) {
  return (
    <SystemGradient
      colors={(colors.length > 1 ? colors : [...colors, ...colors]) as unknown as Several<string>}
      locations={locations?.length ? (locations as unknown as Several<number>) : undefined}
      {...(useAngle ? pointsOfAngle(angle) : { start, end })}
      {...props}
    />
  )
}
