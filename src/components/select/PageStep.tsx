/*
 * Draws one step button of the page navigation, as text or as an arrow, and leaves the page number
 * and its limits to the caller.
 */
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'

import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, space, touchTarget, type } from '../style'
import { Txt } from '../Txt'

export interface PageStepProps {
  text: string
  /** Shows an arrow instead of the text, which is then only read by screen readers. */
  icon?: 'previous' | 'next'
  /**
   * The caller sets this at the first or last page, since the button itself doesn't know the
   * current page.
   */
  disabled: boolean
  onPress: () => void
}

/** Button for the previous or next page. */
export function PageStep({ text, icon, disabled, onPress }: PageStepProps) {
  return (
    <Press label={text} disabled={disabled} onPress={onPress} style={styles.step}>
      {icon ? (
        <Picture
          source={loadImage('arrow')}
          fit="contain"
          style={[styles.arrow, icon === 'previous' && styles.turned]}
        />
      ) : (
        <Txt style={styles.text}>{text}</Txt>
      )}
    </Press>
  )
}

/**
 * One arrow image serves both directions: it is used as it is for `next` and turned by 180 degrees
 * for `previous`.
 */
const styles = StyleSheet.create({
  step: {
    minWidth: touchTarget,
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.xs,
    borderRadius: radius.m,
  },
  text: { ...type.body, color: colors.accent },
  arrow: { width: tpx(16), height: tpx(16) },
  turned: { transform: [{ rotate: '180deg' }] },
})
