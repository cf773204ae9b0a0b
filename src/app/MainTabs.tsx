import { createBottomTabNavigator } from '@react-navigation/bottom-tabs'
import { useDeferredValue, type ComponentType } from 'react'
import { Platform, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { localStorage } from '@/base/storage'
import { TabBar, type TabEntry } from '@/components/TabBar'
import { useScreenFocus } from '@/components/useScreenFocus'
import { baseConfig } from '@/config/branding'
import { appNativeConfig } from '@/config/site'
import { useAppState } from '@/store/useAppState'

import './featureViews'
import { HomeScreen } from './HomeScreen'
import { ProfileScreen } from './ProfileScreen'

const Tab = createBottomTabNavigator()
const tabScreens: Record<string, ComponentType> = { Home: HomeScreen, Profile: ProfileScreen }

/** Some shops lead their members through one page, without tabs. */
function useIsDeepPage() {
  const settings = useAppState((state) => state.app.shopInfor.offiaccountFollowData?.otherJson)
  return Boolean(
    localStorage.getItem('isDeepPage') ||
    settings?.isDeepPage ||
    (appNativeConfig.isAndroidForceDeepPage && Platform.OS === 'android'),
  )
}

/** Hidden tabs are drawn as soon as the shown one is there, so that they do not hold it up. */
function TabPage({ Screen, bottomSpace }: { Screen: ComponentType; bottomSpace: number }) {
  const isShown = useScreenFocus()
  const isTime = useDeferredValue(true, false)
  return (
    <View style={[styles.page, { paddingBottom: bottomSpace }, !isShown && styles.hidden]}>
      {isShown || isTime ? <Screen /> : null}
    </View>
  )
}

/** The first screen of the client. */
export function MainTabs() {
  const { bottom } = useSafeAreaInsets()
  if (useIsDeepPage()) return <HomeScreen page="deepPage" />

  const tabs: (TabEntry & { addFooterBottom?: boolean })[] = baseConfig.bottomTabsConfig()
  return (
    <Tab.Navigator
      // Tabs keep their place and data while they are hidden.
      screenOptions={{ headerShown: false, lazy: false, sceneStyle: styles.scene }}
      tabBar={(props) => <TabBar tabs={tabs} floating={!baseConfig.disabledTabbarAbsolute} {...props} />}
    >
      {tabs.map(({ name, addFooterBottom }) => (
        <Tab.Screen key={name} name={name}>
          {() => <TabPage Screen={tabScreens[name]} bottomSpace={addFooterBottom ? tpx(52) + bottom : 0} />}
        </Tab.Screen>
      ))}
    </Tab.Navigator>
  )
}

const styles = StyleSheet.create({
  scene: { backgroundColor: 'transparent' },
  page: { flex: 1 },
  // In a browser the tabs lie on top of each other; this way a hidden one keeps its layout and its place.
  hidden: Platform.OS === 'web' ? ({ visibility: 'hidden' } as object) : {},
})
