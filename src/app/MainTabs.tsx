import { createBottomTabNavigator } from '@react-navigation/bottom-tabs'
import { StyleSheet, View } from 'react-native'

import { colors, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { useAppState } from '@/store/useAppState'

const Tab = createBottomTabNavigator()

function TabPage() {
  const title = useAppState((state) => state.app.shopInfor.title)
  return (
    <View style={styles.page}>
      <Txt style={type.title}>{title}</Txt>
    </View>
  )
}

export function MainTabs() {
  return (
    <Tab.Navigator screenOptions={{ headerShown: false, tabBarActiveTintColor: colors.accent }}>
      <Tab.Screen name="Home" component={TabPage} options={{ title: $t('tabbar.index') }} />
      <Tab.Screen name="Profile" component={TabPage} options={{ title: $t('text.my') }} />
    </Tab.Navigator>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.page },
})
