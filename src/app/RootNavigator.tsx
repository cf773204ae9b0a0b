import {
  createNavigationContainerRef,
  NavigationContainer,
  type NavigationState,
} from '@react-navigation/native'
import { createStackNavigator } from '@react-navigation/stack'
import { useEffect, useState } from 'react'
import { Easing } from 'react-native'

import { $on } from '@/base/events'
import { loginUrl } from '@/config/site'
import { currentLanguage, onLanguageChanged } from '@/i18n/language'
import { redirectTo } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { ClipboardMonitor } from './clipboard/ClipboardMonitor'
import { LazyComponentWrapper, loadScreen } from './LazyComponentWrapper'
import { linking } from './linking'
import { MainTabs } from './MainTabs'
import { PageLang } from './PageLang'
import { screens } from './screens'
import { stackRoutes, type StackRoute } from './stackRoutes'

const Stack = createStackNavigator()
const container = createNavigationContainerRef()

const slide = { animation: 'timing', config: { duration: 400, easing: Easing.out(Easing.poly(4)) } } as const
const screenOptions = {
  headerShown: false,
  animation: 'slide_from_right',
  transitionSpec: { open: slide, close: slide },
  cardStyle: { flex: 1 },
} as const

const placeholder = () => import('./PlaceholderScreen')

/** The view of each route, made once: a route's component must keep its identity. */
const routeViews = stackRoutes.map(({ name, props }: StackRoute) => {
  const load = screens[name] ?? placeholder
  const RouteView = (given: object) => <LazyComponentWrapper Component={load} {...given} {...props} />
  RouteView.displayName = name
  return { name, component: name === 'MainTabs' ? MainTabs : RouteView }
})

/** Screens that are to open at once are fetched when the first page has had its turn. */
function fetchEarlyScreens() {
  const timer = setTimeout(() => {
    for (const { name, early } of stackRoutes)
      if (early && screens[name]) loadScreen(screens[name]).catch(() => {})
  }, 1500)
  return () => clearTimeout(timer)
}

export function RootNavigator({ restart }: { restart: () => void }) {
  const [language, setLanguage] = useState(currentLanguage)
  const [kept, setKept] = useState<NavigationState>()

  useEffect(fetchEarlyScreens, [])
  useEffect(() => $on('sign-in-needed', () => redirectTo(loginUrl)), [])
  useEffect(
    () =>
      // Every text on screen is drawn anew, with the member where he was.
      onLanguageChanged((code) => {
        setKept(container.getRootState())
        setLanguage(code)
      }),
    [],
  )

  return (
    <NavigationContainer
      key={language}
      ref={container}
      initialState={kept}
      linking={linking}
      onReady={() => navigationService.setTopLevelNavigator(container)}
      onUnhandledAction={() => {}}
      documentTitle={{ enabled: false }}
    >
      <Stack.Navigator screenOptions={screenOptions}>
        {routeViews.map((route) => (
          <Stack.Screen key={route.name} {...route} />
        ))}
      </Stack.Navigator>
      <PageLang onLangChange={restart} />
      <ClipboardMonitor />
    </NavigationContainer>
  )
}
