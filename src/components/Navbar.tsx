/*
 * Draws the bar at the top of a screen: optional space for the status bar, a row with left side,
 * title and right side, and an optional slot below. `Navbar` passes each side to `Area`, which
 * becomes a button only with a handler, and draws icons through `NavbarIconPicture`. A fixed bar
 * no longer takes up space in the layout, so a placeholder is rendered to push the content down.
 */
import type { ReactNode } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { Picture } from './Picture'
import { Press } from './Press'
import { Txt } from './Txt'
import { useScreenTitle } from './useScreenTitle'

/**
 * Serves twice: `NavbarIcon` is derived from it, and `NavbarIconPicture` checks names against it
 * at runtime. A new icon has to be added here, under a name that `loadImage` knows.
 */
const iconNames = [
  'back',
  'close',
  'edit',
  'delete',
  'right',
  'search',
  'person',
  'lock',
  'wechat',
  'msg',
  'notice',
  'arrowUp',
  'arrowDown',
  'copy',
  'warehouse',
  'help',
  'plusCircle',
  'filter',
  'truck',
  'clientService',
  'shareMore',
] as const
export type NavbarIcon = (typeof iconNames)[number]

/**
 * Translation keys of the screen reader labels for icons. An icon without an entry gets no label
 * from here.
 */
const iconLabels: Partial<Record<string, string>> = {
  back: 'actions.back',
  close: 'actions.close',
  delete: 'actions.delete',
  search: 'actions.search',
  copy: 'actions.copy',
  shareMore: 'actions.more',
}

export interface NavbarProps {
  title?: string
  /** Content below the title, such as a search field or tabs. */
  children?: ReactNode
  leftIcon?: NavbarIcon | ''
  leftText?: string
  leftSlot?: ReactNode
  /** In points, already scaled. */
  leftWidth?: number
  /**
   * Turns the whole left side, including text and slot, into one button.
   */
  onLeftClick?: () => void
  rightIcon?: NavbarIcon | ''
  /** Text on the right side. Only shown without `rightIcon`. */
  rightText?: string
  rightSlot?: ReactNode
  /** In points, already scaled. */
  rightWidth?: number
  /** Whether the right side is centred vertically even without a title. */
  rightClass?: boolean
  onRightClick?: () => void
  /** Screen reader label of a right icon that isn't in `iconLabels`. */
  rightLabel?: string
  color?: string
  backgroundColor?: string
  /** Adds space for the status bar above the row. */
  statusBar?: boolean
  /** Whether the bar stays in place while the screen scrolls. */
  fixed?: boolean
  /**
   * Has no effect on the web, for which `barShadow` has no entry.
   */
  shadow?: boolean
  /**
   * On by default, unlike the other switches.
   */
  border?: boolean
  /** Content at the bottom of the bar, below title and buttons. */
  bottomSlot?: ReactNode
}

export function Navbar({
  title = '',
  children,
  leftIcon = '',
  leftText = '',
  leftSlot,
  leftWidth = tpx(75),
  onLeftClick,
  rightIcon = '',
  rightText = '',
  rightSlot,
  rightWidth = tpx(75),
  rightClass = false,
  onRightClick,
  rightLabel,
  color = '#000000',
  backgroundColor = '#FFFFFF',
  statusBar = false,
  fixed = false,
  shadow = false,
  border = true,
  bottomSlot,
}: NavbarProps) {
  const insets = useSafeAreaInsets()
  // Called even without a title, since hooks can't be conditional. The returned ref is attached to
  // the heading, which exists only if `title` isn't empty.
  const titleRef = useScreenTitle(title.trim())
  const background = { backgroundColor }
  // Used twice: as the height of the space above the row, and as the margin of the placeholder if
  // the bar is fixed.
  const statusBarHeight = { minHeight: transStatusBarHeight(insets.top) }
  // Decides where the right side sits: in the middle of the row beside a title or with
  // `rightClass`, otherwise at its lower edge, which suits bars that only have `children`.
  const centred = title !== '' || rightClass
  return (
    <View style={styles.container}>
      <View
        style={[styles.bar, background, border && styles.border, shadow && barShadow, fixed && styles.fixed]}
      >
        {statusBar ? <View style={[background, statusBarHeight]} /> : null}
        <View style={[styles.row, background]}>
          <Area label={iconLabel(leftIcon)} onPress={onLeftClick} style={[styles.left, { width: leftWidth }]}>
            <NavbarIconPicture name={leftIcon} color={color} />
            {leftText ? <Txt style={[styles.sideText, { color }]}>{leftText}</Txt> : null}
            {leftSlot}
          </Area>
          <View style={styles.middle}>
            {title ? (
              <Txt ref={titleRef} role="heading" numberOfLines={1} style={[styles.title, { color }]}>
                {title}
              </Txt>
            ) : null}
            {children}
          </View>
          <Area
            label={rightLabel ?? iconLabel(rightIcon)}
            onPress={onRightClick}
            // `rightText` never wraps: a long text leaves less width for the title.
            style={[
              styles.right,
              centred ? styles.rightCentred : styles.rightLow,
              rightText ? { minWidth: rightWidth } : { width: rightWidth },
            ]}
          >
            {rightIcon ? (
              <NavbarIconPicture name={rightIcon} color={color} />
            ) : rightText ? (
              <Txt style={styles.sideText}>{rightText}</Txt>
            ) : null}
            {rightSlot}
          </Area>
        </View>
        {bottomSlot}
      </View>
      {fixed ? (
        <View style={[styles.placeholder, statusBar && { marginTop: statusBarHeight.minHeight }]} />
      ) : null}
    </View>
  )
}

/**
 * Gives undefined instead of an empty label if the icon has no entry.
 */
const iconLabel = (icon: string) => (iconLabels[icon] ? $t(iconLabels[icon]) : undefined)

/** Left or right side of the bar. It is a button if it has an `onPress`. */
function Area({
  onPress,
  ...props
}: {
  onPress?: () => void
  label?: string
  style: object
  children: ReactNode
}) {
  // A plain view gets only style and children; the label is dropped, as there is nothing to press.
  if (!onPress) return <View style={props.style}>{props.children}</View>
  // The wrapper calls the handler without arguments, so a function with optional parameters
  // doesn't receive a press event by mistake.
  return <Press still onPress={() => onPress()} {...props} />
}

/**
 * Draws nothing for a name outside `iconNames`, which covers the default of no icon and keeps
 * unknown names from reaching `loadImage`.
 */
function NavbarIconPicture({ name, color }: { name: string; color: string }) {
  // The cast is for TypeScript: `includes` on the constant list would accept only its own names,
  // not any string.
  if (!(iconNames as readonly string[]).includes(name)) return null
  return <Picture source={loadImage(name)} fit="contain" tint={color} style={styles.icon} />
}

/**
 * Android draws shadows from `elevation`, iOS from the `shadow` properties.
 */
const barShadow = Platform.select({
  ios: { shadowColor: '#ccc', shadowOffset: { width: 0, height: 1 }, shadowOpacity: 0.3, shadowRadius: 3 },
  android: { elevation: 3 },
})

/**
 * The heights of `row` and `placeholder` have to stay equal, or content would slide under a fixed
 * bar or leave a gap. The middle takes the width that both sides leave, so the title is centred in
 * the bar only while these are equally wide, as with the default of 75 each.
 */
const styles = StyleSheet.create({
  container: { zIndex: 2 },
  bar: { overflow: 'hidden' },
  border: { borderBottomWidth: 1, borderBottomColor: '#E5E5E5' },
  fixed: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 998 },
  row: { flexDirection: 'row', height: tpx(44) },
  left: { flexDirection: 'row', alignItems: 'center', paddingLeft: tpx(10) },
  middle: { flex: 1, justifyContent: 'center' },
  title: { fontSize: tpx(16), fontWeight: '700', textAlign: 'center' },
  right: { flexDirection: 'row', justifyContent: 'flex-end', paddingRight: tpx(15) },
  rightCentred: { alignItems: 'center' },
  rightLow: { alignItems: 'flex-end' },
  sideText: { fontSize: tpx(14) },
  icon: { width: tpx(24), height: tpx(24) },
  placeholder: { height: tpx(44) },
})
