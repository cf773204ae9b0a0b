import { createBottomTabNavigator } from '@react-navigation/bottom-tabs'
import { useState, type ComponentType } from 'react'
import { StyleSheet, View } from 'react-native'

import { ScreenHeader } from '@/components/ScreenHeader'
import { colors } from '@/components/style'
import { TabBar, type TabEntry } from '@/components/TabBar'
import { UnloginGuideModal } from '@/components/UnloginGuideModal'
import { whenVisible } from '@/components/whenVisible'
import { baseConfig } from '@/config/branding'
import { loadImage } from '@/config/images'
import { appNativeConfig } from '@/config/site'
import { $t } from '@/i18n/language'
import { GoodsListScroll } from '@/lowcode/elements/goods/GoodsListScroll'
import { NativePageRender } from '@/lowcode/NativePageRender'
import CartList from '@/pages/purchase/CartList'
import AlibabaCartList from '@/pages/purchase1688/AlibabaCartList'
import { useAppSelector, useShopSettings } from '@/store/hooks'

import { ProfileScreen } from './ProfileScreen'
import { TabPage } from './TabPage'
import { usePageHost } from './usePageHost'

const Tab = createBottomTabNavigator()

interface MallHomeProps {
  /** Name of the page design. Links in the design use the same name to call methods of this screen. */
  pageKey: string
  /** Goods to show if the shop has no page design for this screen. */
  goods: { platformType: string; isHaveFilter?: boolean }
}

function MallHome({ pageKey, goods }: MallHomeProps) {
  const [isDesigned, setDesigned] = useState(false)
  const { bindModelVal, identity } = usePageHost(pageKey, isDesigned ? undefined : false)
  const topBar = <ScreenHeader title={$t('tabbar.index')} />
  return (
    <NativePageRender
      key={identity}
      url={pageKey}
      isSaveCache
      hideRenderTabBar={appNativeConfig.hideRenderTabBar}
      bindData={bindModelVal}
      topBar={topBar}
      onFilled={() => setDesigned(true)}
      // Goods come from the mall's back end, so members can buy them even if the page design fails to load.
      renderEmpty={() => (
        <View style={styles.home}>
          {topBar}
          <Goods {...goods} />
        </View>
      )}
    />
  )
}

function Goods(config: MallHomeProps['goods']) {
  const user = useAppSelector((state) => state.user)
  const [height, setHeight] = useState(0)
  return (
    <View style={styles.goods} onLayout={whenVisible((layout) => setHeight(layout.height))}>
      {height ? (
        <GoodsListScroll
          config={{ ...config, showStyle: 'row' }}
          bindData={{ user }}
          height={height}
          scrollEnabled
        />
      ) : null}
    </View>
  )
}

function TaobaoHome() {
  const settings = useShopSettings()
  return (
    <>
      <MallHome pageKey="tbGlobalReactIndex" goods={{ platformType: 'tbGlobal', isHaveFilter: true }} />
      <UnloginGuideModal posters={settings?.unloginGuidePosters} />
    </>
  )
}

const AlibabaHome = () => <MallHome pageKey="purchase1688Index" goods={{ platformType: '1688SearchGoods' }} />

// The tabs have other names than the main tabs, since links to "Home" and "Profile" must open the main tabs.
const malls: Record<string, Record<'MallHome' | 'TbCart' | 'MallProfile', ComponentType>> = {
  TbGlobalIndex: { MallHome: TaobaoHome, TbCart: CartList, MallProfile: ProfileScreen },
  AlibabaMallIndex: { MallHome: AlibabaHome, TbCart: AlibabaCartList, MallProfile: ProfileScreen },
}

function mallTabs(): TabEntry[] {
  const [home, profile] = baseConfig.bottomTabsConfig()
  const icon = loadImage('tbCart')
  return [
    { ...home, name: 'MallHome', title: 'tabbar.index' },
    {
      ...home,
      name: 'TbCart',
      title: 'text.cart',
      checkedIcon: icon,
      uncheckedIcon: icon,
      checkedIconColor: home.textActiveColor,
    },
    { ...profile, name: 'MallProfile', title: 'text.my' },
  ]
}

/** A marketplace with its own tabs: goods, cart and profile. */
export default function MallTabs({ route }: { route: { name: string } }) {
  const tabs = mallTabs()
  return (
    <Tab.Navigator
      screenOptions={{ headerShown: false, sceneStyle: styles.scene }}
      tabBar={(props) => <TabBar tabs={tabs} {...props} />}
    >
      {Object.entries(malls[route.name]).map(([name, Screen]) => (
        <Tab.Screen key={name} name={name}>
          {() => <TabPage Screen={Screen} />}
        </Tab.Screen>
      ))}
    </Tab.Navigator>
  )
}

const styles = StyleSheet.create({
  scene: { backgroundColor: 'transparent' },
  home: { flex: 1, backgroundColor: colors.page },
  goods: { flex: 1 },
})
