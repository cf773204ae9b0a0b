import type { ViewProps } from 'react-native'

export interface Point {
  x: number
  y: number
}

export interface LinearGradientProps extends ViewProps {
  colors: string[]
  /** Positions of the colours, from 0 to 1. By default the colours are spread evenly. */
  locations?: number[]
  /** Start and end of the gradient, as fractions of the box. */
  start?: Point
  end?: Point
  /** Whether `angle` replaces `start` and `end`. */
  useAngle?: boolean
  /** In degrees, clockwise; 0 points up. */
  angle?: number
}

/** CSS keywords for gradients from corner to corner: an angle would miss the corners of boxes that aren't square. */
const corners: Record<string, string> = {
  '0,0 0,1': 'to bottom',
  '0,0 1,0': 'to right',
  '0,0 1,1': 'to bottom right',
  '1,0 0,1': 'to bottom left',
  '0,1 0,0': 'to top',
  '1,0 0,0': 'to left',
  '1,1 0,0': 'to top left',
  '0,1 1,0': 'to top right',
}

function direction({
  start = { x: 0, y: 0 },
  end = { x: 0, y: 1 },
  useAngle,
  angle = 0,
}: LinearGradientProps) {
  if (useAngle) return `${angle}deg`
  const points = `${start.x},${start.y} ${end.x},${end.y}`
  return corners[points] ?? `${(Math.atan2(end.y - start.y, end.x - start.x) * 180) / Math.PI + 90}deg`
}

export function gradientCss(props: LinearGradientProps): string {
  const { colors, locations = [] } = props
  const last = Math.max(1, colors.length - 1)
  const stops = colors.map((color, index) => `${color} ${(locations[index] ?? index / last) * 100}%`)
  // CSS gradients need two colours.
  if (stops.length === 1) stops.push(`${colors[0]} 100%`)
  return `linear-gradient(${direction(props)}, ${stops.join(', ')})`
}

/** Converts an angle to start and end points, for native gradients. */
export function pointsOfAngle(angle: number): { start: Point; end: Point } {
  const radians = (angle * Math.PI) / 180
  const [x, y] = [Math.sin(radians) / 2, -Math.cos(radians) / 2]
  return { start: { x: 0.5 - x, y: 0.5 - y }, end: { x: 0.5 + x, y: 0.5 + y } }
}
