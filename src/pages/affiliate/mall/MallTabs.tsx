/*
 * Builds a bottom tab navigator whose screens are page designs drawn by `NativePageRender`, not
 * components of their own. Both screens are made from `pageDesigns` and share the data of one
 * `usePageBind` call. Apart from that, an effect loads the member's mall record at the start and
 * when the member id changes.
 */
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs'
import { useEffect, useEffectEvent } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { LoadStatus } from '@/components/LoadStatus'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors } from '@/components/style'
import { TabBar, type TabEntry } from '@/components/TabBar'
import { baseConfig } from '@/config/branding'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { NativePageRender } from '@/lowcode/NativePageRender'
import { usePageBind } from '@/lowcode/usePageBind'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { getInfoToMallUserInfo } from '@/store/user'

const Tab = createBottomTabNavigator()

const activeColour = '#ff385b'

/**
 * Both states use the same icon, so the colours of icon and text are what tells the active tab
 * from the other.
 */
const tabOf = (name: string, title: string, icon: string): TabEntry => ({
  name,
  title,
  checkedIcon: loadImage(icon),
  uncheckedIcon: loadImage(icon),
  checkedIconColor: activeColour,
  uncheckedIconColor: '#666666',
  iconWidth: tpx(24),
  iconHeight: tpx(24),
  textActiveColor: activeColour,
  textColor: '#666666',
})

/** Name of the page design that each tab shows. */
const pageDesigns = { RebateMall: 'distributionMallReactIndex', RebateMember: 'distributionMallReactUser' }

/**
 * The names repeat the keys of `pageDesigns`, which become the route names; a change in one place
 * needs the same change in the other.
 */
const tabs = [
  tabOf('RebateMall', 'tbDistributionMallTab.rebateMall', 'store'),
  tabOf('RebateMember', 'tbDistributionMallTab.my', 'person'),
]

/** The affiliate mall: a tab with goods, and one with the member's account. */
export default function MallTabs() {
  const { bindModelVal, getMallUserDataInfo } = usePageBind({ pageKey: 'distributionMallIndex' })
  const memberId = useAppSelector((state) => state.user.id)
  const dispatch = useAppDispatch()

  // The page designs show income, which needs the member's record in the mall.
  const load = useEffectEvent(() => {
    // Without a member id there is no record to fetch. Once an id is set, the effect below runs
    // again and gets past this line.
    if (!memberId) return
    // The setting picks one of two loaders. Neither is awaited, so the tabs render without waiting
    // for the record.
    if (baseConfig.pagesConfig.user.isGetMallInfoData) void getMallUserDataInfo()
    else void dispatch(getInfoToMallUserInfo())
  })
  // `load` is an effect event and reads current values, so it stays out of the dependencies, and
  // the member id alone triggers a new load.
  useEffect(() => load(), [memberId])

  // The screens take a render function as child instead of a `component`: an inline component
  // would be a new type on every render, and its page would lose its state. The failure view
  // brings its own `ScreenHeader`, since the navigator's header is turned off.
  return (
    <Tab.Navigator
      // The back button leaves the mall from every tab.
      backBehavior="none"
      screenOptions={{ headerShown: false, sceneStyle: styles.scene }}
      tabBar={(props) => <TabBar tabs={tabs} {...props} />}
    >
      {Object.entries(pageDesigns).map(([name, url]) => (
        <Tab.Screen key={name} name={name}>
          {() => (
            <NativePageRender
              url={url}
              bindData={bindModelVal}
              hideRenderTabBar
              renderFailure={(retry) => (
                <View style={styles.scene}>
                  <ScreenHeader />
                  <LoadStatus text={$t('feedback.loadFailed')} onRetry={retry} />
                </View>
              )}
            />
          )}
        </Tab.Screen>
      ))}
    </Tab.Navigator>
  )
}

const styles = StyleSheet.create({ scene: { flex: 1, backgroundColor: colors.surface } })
