import { createBottomTabNavigator } from '@react-navigation/bottom-tabs'
import type { ComponentType } from 'react'
import { StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx } from '@/base/scale'
import { TabBar, type TabEntry } from '@/components/TabBar'
import { baseConfig } from '@/config/branding'
import { useShopSettings } from '@/store/hooks'

import './featureViews'
import { isOnePage } from './onePage'
import { HomeScreen } from './HomeScreen'
import { ProfileScreen } from './ProfileScreen'
import { TabPage } from './TabPage'

const Tab = createBottomTabNavigator()
const tabScreens: Record<string, ComponentType> = { Home: HomeScreen, Profile: ProfileScreen }

export function MainTabs() {
  const { bottom } = useSafeAreaInsets()
  const settings = useShopSettings()
  if (isOnePage(settings)) return <HomeScreen page="deepPage" />

  const tabs: (TabEntry & { addFooterBottom?: boolean })[] = baseConfig.bottomTabsConfig()
  return (
    <Tab.Navigator
      // Hidden tabs are not lazy, so that they keep their scroll position and data.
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
})
