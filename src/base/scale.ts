import { Dimensions, Platform } from 'react-native'

const designWidth = 375
const largestFactor = 1.5

const factorNow = () => Math.min(Dimensions.get('window').width / designWidth, largestFactor)
// Style sheets are measured once. A foldable that opens must not draw the rest of the screen at another scale.
const phoneFactor = Platform.OS === 'web' ? undefined : factorNow()

/**
 * Scales a length of the 375-point-wide design to the window. A text with "rpx" counts half.
 * `cssOnWeb` gives the web page a CSS length (for line heights), `keepFraction` is for thin borders.
 */
export function tpx(size: number | string, cssOnWeb = false, keepFraction = false): number {
  const isRpx = typeof size === 'string' && size.includes('rpx')
  const length = isRpx ? Number(size.replace('rpx', '')) / 2 : Number(size)
  const scaled = (phoneFactor ?? factorNow()) * length

  // Style types know lengths as numbers only; the page's styles take the text as well.
  if (cssOnWeb && Platform.OS === 'web') return `${scaled}px` as unknown as number

  const result = keepFraction ? scaled : Math.trunc(scaled)
  // A hairline stays visible on every window.
  return result === 0 && length > 0 && !isRpx ? length : result
}

/** In a browser the client is a column that grows as long as its lengths do, with a quiet ground beside it. */
export const columnWidth = designWidth * largestFactor

/** Height to leave free for the status bar, from the top safe-area inset. */
export const transStatusBarHeight = (topInset: number) => (Platform.OS === 'web' ? 0 : topInset)

/** Height to leave free at the bottom of the screen, from the bottom safe-area inset. */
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

/** Sizes of the moment, in the form that page designs read them. */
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
