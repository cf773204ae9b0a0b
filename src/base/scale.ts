import { Dimensions, Platform } from 'react-native'

const designWidth = 375
const maxFactor = 1.5

const currentFactor = () => Math.min(Dimensions.get('window').width / designWidth, maxFactor)

function isOpenFoldable() {
  if (Dimensions.get('window').width <= 600) return false
  // iOS: an open foldable has the shape of a tablet.
  if (Platform.OS === 'ios') return !Platform.isPad
  // Android: only foldables have an almost square screen. A tablet's window may be almost square, too, since it lacks the
  // navigation bar.
  const { width, height } = Dimensions.get('screen')
  return Math.max(width, height) < 1.3 * Math.min(width, height)
}

// Native: style sheets are computed once, so the scale must not change when a foldable is opened or folded.
const nativeFactor = Platform.OS === 'web' ? undefined : isOpenFoldable() ? 1 : currentFactor()

/**
 * Scales a length from the 375-point-wide design to the window. One "rpx" is half a point.
 * `cssOnWeb` returns a CSS length on the web (for line heights), `keepFraction` doesn't truncate (for thin borders).
 */
export function tpx(size: number | string, cssOnWeb = false, keepFraction = false): number {
  const isRpx = typeof size === 'string' && size.includes('rpx')
  const length = isRpx ? Number(size.replace('rpx', '')) / 2 : Number(size)
  const scaled = (nativeFactor ?? currentFactor()) * length

  // React Native's types only allow numbers here, but on the web CSS strings work, too.
  if (cssOnWeb && Platform.OS === 'web') return `${scaled}px` as unknown as number

  const result = keepFraction ? scaled : Math.trunc(scaled)
  // Thin lines must not vanish in small windows.
  return result === 0 && length > 0 && !isRpx ? length : result
}

/** Maximum width of the web app. In wider windows the app is a column on a plain background. */
export const columnWidth = designWidth * maxFactor

/** Returns the space for the status bar. */
export const transStatusBarHeight = (topInset: number) => (Platform.OS === 'web' ? 0 : topInset)

/** Returns the space below the content of a screen. */
export const transSafeBottomHeight = (bottomInset?: number, fallback = 0) =>
  Platform.OS === 'web' ? fallback : bottomInset || fallback

export interface SystemInfo {
  windowWidth: number
  windowHeight: number
  screenWidth: number
  screenHeight: number
  platform: string
  statusBarHeight: number
  safeArea: { top: number; bottom: number; left: number; right: number; width: number; height: number }
}

/** Returns the sizes of window and screen, in the format that page designs read. */
export function getSystemInfoSync(): SystemInfo {
  const window = Dimensions.get('window')
  const screen = Dimensions.get('screen')
  const isIos = Platform.OS === 'ios'
  return {
    windowWidth: window.width,
    windowHeight: window.height,
    screenWidth: screen.width,
    screenHeight: screen.height,
    platform: Platform.OS,
    statusBarHeight: isIos ? 20 : 0,
    safeArea: {
      top: isIos ? 44 : 0,
      bottom: isIos ? 34 : 0,
      left: 0,
      right: 0,
      width: window.width,
      height: window.height,
    },
  }
}
