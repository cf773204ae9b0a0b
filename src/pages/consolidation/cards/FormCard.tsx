import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'

interface FormCardProps {
  title?: string
  /** Stands at the right of the title. */
  actions?: ReactNode
  children: ReactNode
}

/** One subject of the form. */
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

/** A field with its label at the left. */
export const FormRow = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.row}>
    <Txt style={styles.label}>{label}</Txt>
    <View style={styles.content}>{children}</View>
  </View>
)

interface FoldButtonProps {
  text: string
  expanded: boolean
  onPress: () => void
}

export const FoldButton = ({ text, expanded, onPress }: FoldButtonProps) => (
  <Press aria-expanded={expanded} onPress={onPress} style={styles.fold}>
    <Txt style={styles.foldText}>{text}</Txt>
    <Arrow to={expanded ? 'up' : 'down'} />
  </Press>
)

const turns = { right: '0deg', down: '90deg', up: '270deg' }

export const Arrow = ({ to = 'right' }: { to?: keyof typeof turns }) => (
  <Picture
    source={loadImage('right')}
    tint={colors.textFaint}
    fit="contain"
    style={[styles.arrow, { transform: [{ rotate: turns[to] }] }]}
  />
)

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
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: tpx(48),
    paddingVertical: space.xs,
  },
  label: { ...type.body, color: colors.textSoft, width: tpx(104) },
  content: { flex: 1 },
  fold: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    minHeight: touchTarget,
  },
  foldText: { ...type.caption, flexShrink: 1, textAlign: 'center' },
  arrow: { width: tpx(16), height: tpx(16) },
})
