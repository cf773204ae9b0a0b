import {
  createNavigationContainerRef,
  NavigationContainer,
  type NavigationAction,
  type NavigationState,
} from '@react-navigation/native'
import { createStackNavigator } from '@react-navigation/stack'
import { lazy, Suspense, useEffect, useRef, useState, type ComponentType } from 'react'
import { Easing } from 'react-native'

import { $emit, $on } from '@/base/events'
import { retryImport } from '@/base/retryImport'
import { doubleTapMs, blockPresses } from '@/components/overlays/overlayStack'
import { colors } from '@/components/style'
import { loginUrl, siteConfigs } from '@/config/site'
import { currentLanguage, onLanguageChanged } from '@/i18n/language'
import { getInitTransfersTextData } from '@/services/translation'
import { redirectTo } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { afterFirstScreen } from './afterFirstScreen'
import { restoreFocus } from './restoreFocus'
import { LazyComponentWrapper, loadScreen } from './LazyComponentWrapper'
import { linking } from './linking'
import { MainTabs } from './MainTabs'
import { screens } from './screens'
import { stackRoutes } from './stackRoutes'

// Neither belongs to the first page.
const PageLang = lazy<ComponentType<{ onLangChange: () => void }>>(() =>
  retryImport(() => import('./PageLang')).then((module) => ({ default: module.PageLang })),
)
const ClipboardMonitor = lazy<ComponentType>(() =>
  retryImport(() => import('./clipboard/ClipboardMonitor')).then((module) => ({
    default: module.ClipboardMonitor,
  })),
)

const Stack = createStackNavigator()
const container = createNavigationContainerRef()

const slide = { animation: 'timing', config: { duration: 400, easing: Easing.out(Easing.poly(4)) } } as const
const screenOptions = {
  headerShown: false,
  animation: 'slide_from_right',
  transitionSpec: { open: slide, close: slide },
  cardStyle: { flex: 1, backgroundColor: colors.page },
} as const

/** Members are not troubled with it: nothing happens. */
const tellDeadEnd = ({ type, payload }: NavigationAction) => {
  if (__DEV__) console.warn(`No screen takes ${type}`, payload)
}

/**
 * The main buttons of two screens often share their place: the second half of a double tap on the one must not
 * press the other.
 */
function useScreenChanges() {
  const shown = useRef<NavigationState>(undefined)
  return (next = container.getRootState()) => {
    const before = shown.current
    shown.current = next
    if (!before || !next || before.routes[before.index].key === next.routes[next.index].key) return
    blockPresses(doubleTapMs)
    restoreFocus(before, next)
    $emit('screen-changed')
  }
}

/** The view of each route, made once: a route's component must keep its identity. */
const routeViews = stackRoutes.map(({ name, props }) => {
  const RouteView = (given: object) => (
    <LazyComponentWrapper Component={screens[name]} {...given} {...props} />
  )
  RouteView.displayName = name
  return { name, component: name === 'MainTabs' ? MainTabs : RouteView }
})

/** Screens that are to open at once are fetched when the first page has had its turn. */
function fetchEarlyScreens() {
  for (const { name, early } of stackRoutes)
    if (early && screens[name]) loadScreen(screens[name]).catch(() => {})
}

export function RootNavigator({ restart }: { restart: () => void }) {
  const [language, setLanguage] = useState(currentLanguage)
  const [kept, setKept] = useState<NavigationState>()
  const [settled, setSettled] = useState(false)
  const noteScreen = useScreenChanges()

  useEffect(
    () =>
      afterFirstScreen(() => {
        setSettled(true)
        fetchEarlyScreens()
      }),
    [],
  )
  useEffect(() => $on('sign-in-needed', () => redirectTo(loginUrl)), [])
  useEffect(
    () =>
      // Every text on screen is drawn anew, with the member where he was.
      onLanguageChanged(async (code) => {
        // The back end's own words come along, unless they are slow.
        await Promise.race([getInitTransfersTextData(code), new Promise((late) => setTimeout(late, 1000))])
        setKept(container.getRootState())
        // Another one may have been picked meanwhile.
        setLanguage(currentLanguage())
      }),
    [],
  )

  return (
    <NavigationContainer
      key={language}
      ref={container}
      initialState={kept}
      linking={linking}
      onReady={() => {
        navigationService.setTopLevelNavigator(container)
        noteScreen()
      }}
      onStateChange={noteScreen}
      onUnhandledAction={tellDeadEnd}
      documentTitle={{ enabled: false }}
    >
      <Stack.Navigator screenOptions={screenOptions}>
        {routeViews.map((route) => (
          <Stack.Screen key={route.name} {...route} />
        ))}
      </Stack.Navigator>
      <Suspense fallback={null}>
        {siteConfigs.isInitLang ? <PageLang onLangChange={restart} /> : null}
        {settled ? <ClipboardMonitor /> : null}
      </Suspense>
    </NavigationContainer>
  )
}
