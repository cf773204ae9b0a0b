/*
 * Draws a bar that lies over the top of a goods screen, in a see-through or a white form chosen by
 * the parent. The search box and the tabs appear only in the white form. The icon buttons report
 * to the parent through callbacks, while the search box navigates by itself. The current tab is
 * state of the bar: a press sets it and then tells the parent, and the parent can read or set it
 * through the ref.
 */
import { useImperativeHandle, useState, type Ref } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transStatusBarHeight } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { navigationService } from '@/utils/navigationService'

/**
 * `key` identifies the section in the callback, the handle and the comparison with the current
 * tab. `id` is only the React key, so it has to be unique among the tabs.
 */
export interface SectionTab {
  id: string
  title: string
  key: string
}

export interface GoodsDetailTopBarHandle {
  /**
   * Moves the highlight without calling `onTabPress`, so a parent can follow its own scrolling
   * without setting off its tab handler.
   */
  setActiveTab: (key: string) => void
  getActiveTab: () => string
}

export interface GoodsDetailTopBarProps {
  ref?: Ref<GoodsDetailTopBarHandle>
  /** "transparent" is for screens that begin with images, which are visible behind the bar. */
  mode?: 'transparent' | 'white'
  /** Text in the search box. Pressing the box searches for this text. */
  title?: string
  /**
   * Has an effect in the white form only. Without the search box, an empty flexible view fills the
   * space and keeps the icons at the right edge.
   */
  showTitle?: boolean
  showShare?: boolean
  showMore?: boolean
  /**
   * No badge is drawn at 0. A count of 99 is shown as it is, and 100 becomes `99+`.
   */
  cartCount?: number
  onBackPress?: () => void
  onSharePress?: () => void
  onCartPress?: () => void
  onMorePress?: () => void
  navTabs?: SectionTab[]
  /**
   * Read on the first render only; later changes have to go through the handle. If it matches no
   * tab's `key`, no tab is highlighted.
   */
  initialActiveTabKey?: string
  onTabPress?: (key: string) => void
  /**
   * Not sufficient alone: the tabs also need the white form and at least one entry in `navTabs`.
   */
  showNavTabs?: boolean
}

/** Height of the white bar without the status bar. */
export const whiteBarHeight = tpx(44 + 40)

/** The bar at the top of a goods screen: back, search, share, cart, and tabs for the sections of the screen. */
export function GoodsDetailTopBar({
  ref,
  mode = 'transparent',
  title = '',
  showTitle = true,
  showShare = true,
  showMore = true,
  cartCount = 0,
  onBackPress,
  onSharePress,
  onCartPress,
  onMorePress,
  navTabs = [],
  initialActiveTabKey = 'goods',
  onTabPress,
  showNavTabs = false,
}: GoodsDetailTopBarProps) {
  const { top } = useSafeAreaInsets()
  const [activeTab, setActiveTab] = useState(initialActiveTabKey)
  // The dependency rebuilds the handle after each change; without it, `getActiveTab` would keep
  // returning the tab of the first render. A parent that sets a tab and asks at once still gets
  // the previous one, because the new state exists only after the next render.
  useImperativeHandle(ref, () => ({ setActiveTab, getActiveTab: () => activeTab }), [activeTab])
  const isWhite = mode === 'white'
  const icon = { isWhite }

  // `box-none` lets touches between the buttons reach the content behind the bar, and the filler
  // view takes none either. The search box displays the translated title but hands the
  // untranslated one to the search screen.
  return (
    <View
      style={[styles.bar, isWhite && styles.white, { paddingTop: transStatusBarHeight(top) }]}
      pointerEvents="box-none"
    >
      <View style={styles.row} pointerEvents="box-none">
        <IconButton name="back" label={$t('actions.back')} onPress={onBackPress} {...icon} />
        {isWhite && showTitle ? (
          <Press
            onPress={() => navigationService.navigate('SearchPage', { searchText: title })}
            style={styles.search}
          >
            <Picture
              source={loadImage('search')}
              label={$t('actions.search')}
              fit="contain"
              style={styles.searchIcon}
            />
            <Txt numberOfLines={1} style={styles.searchText}>
              {getTransfersTextByKey(title) || $t('goods.pleaseInputSearchKeyword')}
            </Txt>
          </Press>
        ) : (
          <View style={styles.free} pointerEvents="none" />
        )}
        {showShare ? (
          <IconButton name="tbShare" label={$t('goods.share')} onPress={onSharePress} {...icon} />
        ) : null}
        <IconButton name="tbCart" label={$t('goods.cart')} onPress={onCartPress} {...icon}>
          {cartCount > 0 ? (
            <View style={styles.badge}>
              <Txt style={styles.badgeText}>{cartCount > 99 ? '99+' : cartCount}</Txt>
            </View>
          ) : null}
        </IconButton>
        {showMore ? (
          <IconButton name="more" label={$t('actions.more')} onPress={onMorePress} {...icon} />
        ) : null}
      </View>
      {showNavTabs && isWhite && navTabs.length ? (
        <ScrollView
          horizontal
          role="tablist"
          showsHorizontalScrollIndicator={false}
          style={styles.tabs}
          contentContainerStyle={styles.tabRow}
        >
          {navTabs.map(({ id, key, title: text }) => (
            <Press
              key={id}
              role="tab"
              aria-selected={key === activeTab}
              onPress={() => {
                // The bar marks the tab itself, so the highlight moves even if the parent passes
                // no `onTabPress`.
                setActiveTab(key)
                onTabPress?.(key)
              }}
              style={styles.tab}
            >
              <Txt style={[styles.tabText, key === activeTab && styles.activeText]}>{text}</Txt>
            </Press>
          ))}
        </ScrollView>
      ) : null}
    </View>
  )
}

interface IconButtonProps {
  name: string
  label: string
  isWhite: boolean
  onPress?: () => void
  /**
   * Drawn after the icon's square, so the absolutely positioned cart badge lies on top of it.
   */
  children?: React.ReactNode
}

/**
 * Over images, the icon is white on a half-transparent dark square, which keeps it visible on
 * light pictures. On the white bar, it takes the text colour and the square has no background.
 */
function IconButton({ name, label, isWhite, onPress, children }: IconButtonProps) {
  return (
    <Press onPress={onPress} style={styles.button}>
      <View style={[styles.square, !isWhite && styles.dark]}>
        <Picture
          source={loadImage(name)}
          label={label}
          fit="contain"
          tint={isWhite ? colors.text : '#fff'}
          style={styles.icon}
        />
      </View>
      {children}
    </Press>
  )
}

/**
 * The heights of `row` and `tabs`, 44 and 40, are the two numbers added up in `whiteBarHeight`, so
 * a change here has to be made there too. `flexGrow: 1` on `tabRow` spreads a few tabs over the
 * full width and still lets many of them scroll.
 */
const styles = StyleSheet.create({
  bar: { position: 'absolute', top: 0, right: 0, left: 0, zIndex: 2 },
  white: {
    backgroundColor: colors.surface,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: colors.line,
  },
  row: { flexDirection: 'row', alignItems: 'center', height: tpx(44), paddingHorizontal: space.xs },
  free: { flex: 1 },
  button: { width: tpx(40), height: tpx(44), alignItems: 'center', justifyContent: 'center' },
  square: {
    width: tpx(28),
    height: tpx(28),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
  },
  dark: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  icon: { width: tpx(18), height: tpx(18) },
  badge: {
    position: 'absolute',
    top: tpx(4),
    right: 0,
    minWidth: tpx(16),
    paddingHorizontal: tpx(4),
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  badgeText: { fontSize: tpx(11), lineHeight: tpx(16), textAlign: 'center', color: '#fff' },
  search: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    height: tpx(32),
    paddingHorizontal: space.m,
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  searchIcon: { width: tpx(14), height: tpx(14) },
  searchText: { ...type.caption, flex: 1, color: colors.textSoft },
  tabs: { height: tpx(40), flexGrow: 0 },
  tabRow: { flexGrow: 1, justifyContent: 'space-around' },
  tab: { justifyContent: 'center', paddingHorizontal: space.l },
  tabText: { ...type.body, color: colors.textFaint },
  activeText: { fontWeight: '700', color: '#000' },
})
