/*
 * Joins three lists into one screen with a bottom tab bar drawn by `ManageBar`. The `tabs` table
 * drives both sides: the navigator creates its screens from it, and the bar finds the icon and
 * caption by route name. The shop's settings decide whether the purchase orders are among them.
 */
import { createBottomTabNavigator, type BottomTabBarProps } from '@react-navigation/bottom-tabs'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transSafeBottomHeight } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors } from '@/components/style'
import { ToggleIcon } from '@/components/ToggleIcon'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { base } from '@/config/theme'
import { $t } from '@/i18n/language'
import { useShopSettings } from '@/store/hooks'

import OrderPage from './OrderPage'
import PackageList from './PackageList'
import PackageOrderList from './PackageOrderList'

/**
 * Created once, outside the component. Creating it during a render would make a new navigator type
 * each time, and React would remount the screens and lose their state.
 */
const Tab = createBottomTabNavigator()

/**
 * Has a name of its own so that `PackageManage` can leave it out by identity.
 */
const purchases = {
  name: 'PackageOrderScreen',
  Screen: PackageOrderList,
  icon: 'tabPackage',
  caption: 'text.buyOrderPackage',
}
/**
 * The order here is the order in the bar. Names must be unique, as they serve as route names and
 * as lookup keys. For each `icon`, an image with the suffix `Active` is needed as well.
 */
const tabs = [
  purchases,
  { name: 'PackageScreen', Screen: PackageList, icon: 'tabPackage', caption: 'text.inWarehousePackage' },
  {
    name: 'CollectiveTransport',
    Screen: OrderPage,
    icon: 'tabOrder',
    caption: 'title.collectiveTransportOrder',
  },
]

/** Screen with tabs for purchase orders, parcels and shipping orders. */
export default function PackageManage() {
  // While there are no settings, all three tabs are shown; the purchases are removed only once
  // settings without a `mallApiUrl` are there.
  const settings = useShopSettings()
  // Shops without a mall have no purchase orders.
  const visibleTabs = settings && !settings.mallApiUrl ? tabs.filter((tab) => tab !== purchases) : tabs
  return (
    <Tab.Navigator
      // The back button closes the screen, instead of returning to the tab selected before.
      backBehavior="none"
      screenOptions={{ headerShown: false }}
      tabBar={(props) => <ManageBar {...props} />}
    >
      {visibleTabs.map(({ name, Screen }) => (
        <Tab.Screen key={name} name={name}>
          {() => <Screen isBack />}
        </Tab.Screen>
      ))}
    </Tab.Navigator>
  )
}

/**
 * Replaces the navigator's own bar. It holds no state: the selected tab comes from the navigator,
 * and a press asks the navigator to switch.
 */
function ManageBar({ state, navigation }: BottomTabBarProps) {
  // Added to both height and padding, so the buttons keep their full `tpx(50)` above the inset.
  const bottom = transSafeBottomHeight(useSafeAreaInsets().bottom)
  return (
    <View role="tablist" style={[styles.bar, { height: tpx(50) + bottom, paddingBottom: bottom }]}>
      {state.routes.map(({ name }, index) => {
        // Searches the full table, not the visible tabs. The `!` holds because the routes are
        // created from the same table; a screen added to the navigator by hand would break it.
        const { icon, caption } = tabs.find((tab) => tab.name === name)!
        const isSelected = index === state.index
        // Tints both the icon and the caption, so they change together.
        const color = isSelected ? colors.accent : base.themeFontColor3
        return (
          <Press
            key={name}
            still
            role="tab"
            aria-selected={isSelected}
            onPress={() => navigation.navigate(name)}
            style={styles.tab}
          >
            <ToggleIcon
              isOn={isSelected}
              on={{ source: loadImage(`${icon}Active`), tint: color }}
              off={{ source: loadImage(icon), tint: color }}
              style={styles.icon}
            />
            <Txt numberOfLines={1} style={[styles.caption, { color }]}>
              {$t(caption)}
            </Txt>
          </Press>
        )
      })}
    </View>
  )
}

/**
 * Tabs have a fixed width and `space-around` spreads them, so the bar suits two tabs as well as
 * three.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', justifyContent: 'space-around', backgroundColor: colors.surface },
  tab: { width: tpx(100), alignItems: 'center', justifyContent: 'center', gap: tpx(2) },
  icon: { width: tpx(22), height: tpx(22) },
  caption: { fontSize: tpx(12), lineHeight: tpx(16) },
})
