/*
 * Draws the gradient as the CSS background of a `View`. `style` comes second in the array, so it
 * can override the background.
 */
import { View, type ViewStyle } from 'react-native'

import { gradientCss, type LinearGradientProps } from './gradient'

export function LinearGradient(props: LinearGradientProps) {
  const { colors, locations, start, end, useAngle, angle, style, ...rest } = props
  const background = { backgroundImage: gradientCss(props) } as ViewStyle
  return <View style={[background, style]} {...rest} />
}
