/*
 * Draws the bottom tab bar from two lists: the navigator's routes decide order and selection, and
 * the tenant's entries decide how each tab looks. A route and its entry are matched by name. A
 * press is first announced to the navigator as an event, and the screen changes only if no
 * listener prevents it.
 */
import type { BottomTabBarProps } from '@react-navigation/bottom-tabs'
import type { ComponentType } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { $t } from '@/i18n/language'

import type { PictureProps } from './pictureProps'
import { Press } from './Press'
import { colors } from './style'
import { ToggleIcon } from './ToggleIcon'
import { Txt } from './Txt'
import { BlurView } from './visual/BlurView'

/** A tab from the tenant's settings. Sizes are in points. */
export interface TabEntry {
  /**
   * Must equal the name of a route. If two entries share a name, the first one is used.
   */
  name: string
  /** Text or translation key. */
  title: string
  /** Replaces icon and label while the tab is selected. */
  iconComponent?: ComponentType
  checkedIcon: PictureProps['source']
  uncheckedIcon: PictureProps['source']
  /**
   * An empty string counts as no tint, so the icon keeps its own colours.
   */
  checkedIconColor?: string
  uncheckedIconColor?: string
  iconWidth: number
  iconHeight: number
  textMarginTop?: number
  /**
   * Missing or 0 gives `tpx(12)`.
   */
  textFontSize?: number
  textActiveColor?: string
  textColor?: string
}

function TabIcon({ tab, chosen }: { tab: TabEntry; chosen: boolean }) {
  const SelectedIcon = tab.iconComponent
  // An unselected tab shows icon and label even if it has an `iconComponent`.
  if (chosen && SelectedIcon) return <SelectedIcon />
  return (
    <View style={styles.icon}>
      <ToggleIcon
        isOn={chosen}
        on={{ source: tab.checkedIcon, tint: tab.checkedIconColor || undefined }}
        off={{ source: tab.uncheckedIcon, tint: tab.uncheckedIconColor || undefined }}
        style={{ width: tab.iconWidth, height: tab.iconHeight }}
      />
      <Txt
        numberOfLines={1}
        style={{
          marginTop: tab.textMarginTop,
          fontSize: tab.textFontSize || tpx(12),
          color: chosen ? tab.textActiveColor : tab.textColor,
        }}
      >
        {$t(tab.title) || '-'}
      </Txt>
    </View>
  )
}

interface TabBarProps extends BottomTabBarProps {
  tabs: TabEntry[]
  /** Whether the bar covers the lower edge of the screens instead of being below them. */
  floating?: boolean
}

export function TabBar({ tabs, floating, state, navigation }: TabBarProps) {
  const { bottom } = useSafeAreaInsets()
  // The bottom inset is added to the height and taken up again by the padding. With an inset of
  // 34, the bar is `tpx(52) + 34` high and the tabs still share `tpx(52)`, less the hairline
  // border.
  return (
    <View
      role="tablist"
      style={[styles.bar, floating && styles.floating, { height: tpx(52) + bottom, paddingBottom: bottom }]}
    >
      <BlurView
        blurType="xlight"
        blurAmount={80}
        reducedTransparencyFallbackColor="white"
        style={styles.ground}
      />
      {state.routes.map(({ key, name, params }, index) => {
        // Routes without an entry get no tab. They still count in `index`, which has to match
        // `state.index`.
        const tab = tabs.find((entry) => entry.name === name)
        const chosen = index === state.index
        const open = () => {
          // Sent for the selected tab as well, so its screen can react to a repeated press even
          // though no navigation follows.
          const event = navigation.emit({ type: 'tabPress', target: key, canPreventDefault: true })
          if (!chosen && !event.defaultPrevented) navigation.navigate(name, params)
        }
        return tab ? (
          <Press key={key} still role="tab" aria-selected={chosen} onPress={open} style={styles.tab}>
            <TabIcon tab={tab} chosen={chosen} />
          </Press>
        ) : null
      })}
    </View>
  )
}

/**
 * `ground` fills the bar and is rendered before the tabs, so it lies behind them. On iOS it is
 * transparent and leaves the background to the blur, while other platforms get a nearly opaque
 * white.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    zIndex: 1111,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.line,
  },
  floating: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  ground: {
    ...StyleSheet.absoluteFill,
    backgroundColor: Platform.OS === 'ios' ? 'transparent' : 'rgba(255,255,255,0.9)',
  },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  icon: { minWidth: tpx(60), maxWidth: '100%', alignItems: 'center', justifyContent: 'center' },
})
