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

// These components have their own chunks, because the first screen doesn't need them.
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

/** Logs navigation to an unknown screen, in development only. */
const logUnhandledAction = ({ type, payload }: NavigationAction) => {
  if (__DEV__) console.warn(`No screen handles ${type}`, payload)
}

/**
 * Returns a handler for screen changes. It ignores the second half of a double tap, because the next screen often has
 * its main button in the same place.
 */
function useScreenChangeHandler() {
  const currentState = useRef<NavigationState>(undefined)
  return (next = container.getRootState()) => {
    const previous = currentState.current
    currentState.current = next
    if (!previous || !next || previous.routes[previous.index].key === next.routes[next.index].key) return
    blockPresses(doubleTapMs)
    restoreFocus(previous, next)
    $emit('screen-changed')
  }
}

/** The components are created only once, because React Navigation remounts a screen whose component changes. */
const routeViews = stackRoutes.map(({ name, props }) => {
  const RouteView = (screenProps: object) => (
    <LazyComponentWrapper Component={screens[name]} {...screenProps} {...props} />
  )
  RouteView.displayName = name
  return { name, component: name === 'MainTabs' ? MainTabs : RouteView }
})

/** Prefetches the chunks of screens that should open without a loading view. */
function prefetchScreens() {
  for (const { name, prefetch } of stackRoutes)
    if (prefetch && screens[name]) loadScreen(screens[name]).catch(() => {})
}

export function RootNavigator({ restart }: { restart: () => void }) {
  const [language, setLanguage] = useState(currentLanguage)
  const [savedState, setSavedState] = useState<NavigationState>()
  const [isFirstScreenLoaded, setFirstScreenLoaded] = useState(false)
  const handleScreenChange = useScreenChangeHandler()

  useEffect(
    () =>
      afterFirstScreen(() => {
        setFirstScreenLoaded(true)
        prefetchScreens()
      }),
    [],
  )
  useEffect(() => $on('sign-in-needed', () => redirectTo(loginUrl)), [])
  useEffect(
    () =>
      // After a language change, the navigator is remounted to re-render all texts. Its state is restored.
      onLanguageChanged(async (code) => {
        // Waits for the translations of the back end's texts, for a second at most.
        await Promise.race([
          getInitTransfersTextData(code),
          new Promise((resolve) => setTimeout(resolve, 1000)),
        ])
        setSavedState(container.getRootState())
        // The member may have selected another language meanwhile.
        setLanguage(currentLanguage())
      }),
    [],
  )

  return (
    <NavigationContainer
      key={language}
      ref={container}
      initialState={savedState}
      linking={linking}
      onReady={() => {
        navigationService.setTopLevelNavigator(container)
        handleScreenChange()
      }}
      onStateChange={handleScreenChange}
      onUnhandledAction={logUnhandledAction}
      documentTitle={{ enabled: false }}
    >
      <Stack.Navigator screenOptions={screenOptions}>
        {routeViews.map((route) => (
          <Stack.Screen key={route.name} {...route} />
        ))}
      </Stack.Navigator>
      <Suspense fallback={null}>
        {siteConfigs.isInitLang ? <PageLang onLangChange={restart} /> : null}
        {isFirstScreenLoaded ? <ClipboardMonitor /> : null}
      </Suspense>
    </NavigationContainer>
  )
}
