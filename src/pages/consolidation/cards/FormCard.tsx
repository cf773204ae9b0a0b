/*
 * Provides the layout pieces that the form's cards share: a frame with an optional heading, rows
 * of label and field, radio choices, a fold button and loading placeholders. The components hold
 * no state themselves; what is expanded or selected comes in through props, and presses go out
 * through callbacks. `FormChoices` spreads the caller's props after its own defaults, so a caller
 * can replace the theme, the gap or a style.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { Press } from '@/components/Press'
import { RadioGroup, type RadioGroupProps } from '@/components/select/RadioGroup'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'

interface FormCardProps {
  /**
   * Without a title, or with an empty one, the whole head is left out, and `actions` with it.
   * `LoadingCard` uses the card this way, as a bare frame.
   */
  title?: string
  /** Shown to the right of the title. */
  actions?: ReactNode
  children: ReactNode
}

/** A section of the consolidation form. */
export const FormCard = ({ title, actions, children }: FormCardProps) => (
  <View style={styles.card}>
    {title ? (
      <View style={styles.head}>
        <Txt role="heading" style={styles.title}>
          {title}
        </Txt>
        {actions}
      </View>
    ) : null}
    {children}
  </View>
)

/** Placeholder for content that is loading. */
export const LoadingPlaceholder = () => (
  <View aria-busy style={styles.waiting}>
    <View style={styles.bar} />
    <View style={[styles.bar, styles.shortBar]} />
  </View>
)

/** Reserves space for a card that is loading, so that nothing moves under the member's finger. */
export const LoadingCard = () => (
  <FormCard>
    <LoadingPlaceholder />
  </FormCard>
)

interface FormRowProps {
  label: string
  /** Whether the label is above the field, which then has the full width. */
  stacked?: boolean
  children: ReactNode
}

/** Label on the left, field on the right. */
export const FormRow = ({ label, stacked, children }: FormRowProps) => (
  <View style={[styles.row, stacked && styles.stacked]}>
    <Txt style={styles.label}>{label}</Txt>
    <View style={stacked ? styles.choices : styles.content}>{children}</View>
  </View>
)

/** Radio buttons with large touch targets. */
export const FormChoices = <Value,>(props: RadioGroupProps<Value>) => (
  <RadioGroup<Value>
    theme="primary"
    gap={8}
    optionStyle={styles.choice}
    activeOptionStyle={styles.selected}
    activeTextStyle={styles.selectedText}
    {...props}
  />
)

interface FoldButtonProps {
  text: string
  /**
   * Sets the direction of the chevron and the state told to assistive technology. The button
   * doesn't toggle it.
   */
  expanded: boolean
  /**
   * The owner has to respond by changing `expanded`, or by opening something else, as the parcel
   * summary does with its sheet.
   */
  onPress: () => void
}

export const FoldButton = ({ text, expanded, onPress }: FoldButtonProps) => (
  <Press aria-expanded={expanded} onPress={onPress} style={styles.fold}>
    <Txt style={styles.foldText}>{text}</Txt>
    <Chevron size={16} to={expanded ? 'up' : 'down'} />
  </Press>
)

/**
 * Heights are mostly minimums, so wrapped text can make a row taller instead of being cut off. A
 * label takes at most 60% of the row, which leaves room for the field even when the label is long.
 * `stacked` comes after `row` in the style array and overrides its direction, alignment and gap,
 * but keeps its minimum height.
 */
const styles = StyleSheet.create({
  card: {
    marginHorizontal: space.m,
    marginTop: space.m,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    gap: space.s,
    minHeight: touchTarget,
    paddingVertical: space.s,
  },
  title: type.subtitle,
  waiting: { gap: space.m, minHeight: tpx(80), justifyContent: 'center' },
  bar: { height: tpx(16), borderRadius: radius.s, backgroundColor: colors.line },
  shortBar: { width: '60%' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: touchTarget,
  },
  stacked: { flexDirection: 'column', alignItems: 'stretch', gap: space.s, paddingVertical: space.s },
  label: { ...type.body, color: colors.textSoft, maxWidth: '60%' },
  content: { flex: 1, alignItems: 'stretch' },
  choices: { alignSelf: 'stretch' },
  choice: {
    minHeight: touchTarget,
    maxWidth: '100%',
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderColor: colors.line,
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  selected: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
  selectedText: { color: colors.accent, fontWeight: '600' },
  fold: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    minHeight: touchTarget,
  },
  foldText: { ...type.caption, flexShrink: 1, textAlign: 'center' },
})
