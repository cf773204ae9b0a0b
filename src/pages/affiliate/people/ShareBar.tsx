/*
 * Draws a row of share buttons from one table of methods. The table decides which buttons exist on
 * the platform, how they look and, through its keys, which values the callback can receive. The
 * bar doesn't share anything itself: a press only passes the method to the caller.
 */
import { Platform, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transSafeBottomHeight } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

/**
 * The order of the keys is the order of the buttons. An entry with needsPhone is left out on the
 * web.
 */
const shareMethods = {
  wechat: { icon: 'wechatFilled', label: 'text.wechat', color: '#8edb71', needsPhone: true },
  line: { icon: 'lineFilled', label: 'text.line', color: '#06c755', needsPhone: true },
  copy: { icon: 'shareCopy', label: 'actions.copyLink', color: '#6ca4f7', needsPhone: false },
  save: { icon: 'shareDownload', label: 'actions.downloadImgs', color: '#fe6875', needsPhone: false },
  other: { icon: 'shareMore', label: 'actions.other', color: '#e7e8e8', needsPhone: true },
}
export type ShareMethod = keyof typeof shareMethods
/**
 * These two methods wait for the posters; the others can be pressed before the posters have
 * loaded.
 */
const savesPoster = (method: ShareMethod) => method === 'line' || method === 'save'

interface ShareBarProps {
  /**
   * Blocks all buttons, whatever the state of the posters.
   */
  disabled: boolean
  /** Whether the posters have loaded, so that they can be saved. */
  hasPosters: boolean
  hidesWechat?: boolean
  onShare: (method: ShareMethod) => void
}

/** Buttons to share an invitation. The web app can only copy and save. */
export function ShareBar({ disabled, hasPosters, hidesWechat, onShare }: ShareBarProps) {
  const { bottom } = useSafeAreaInsets()
  // Both conditions must hold for a button to stay. On the web, "copy" and "save" remain, with or
  // without hidesWechat; on a phone with hidesWechat, "line", "copy", "save" and "other" remain.
  const offered = (Object.keys(shareMethods) as ShareMethod[]).filter(
    (method) =>
      !(shareMethods[method].needsPhone && Platform.OS === 'web') && !(method === 'wechat' && hidesWechat),
  )
  return (
    <View style={[styles.bar, { paddingBottom: transSafeBottomHeight(bottom) + space.l }]}>
      {offered.map((method) => (
        <Press
          key={method}
          disabled={disabled || (!hasPosters && savesPoster(method))}
          onPress={() => onShare(method)}
          style={styles.method}
        >
          <View style={[styles.circle, { backgroundColor: shareMethods[method].color }]}>
            <Picture
              source={loadImage(shareMethods[method].icon)}
              fit="contain"
              tint="#fff"
              style={styles.icon}
            />
          </View>
          <Txt style={type.caption}>{$t(shareMethods[method].label)}</Txt>
        </Press>
      ))}
    </View>
  )
}

/**
 * The radius of 27 is half of the 54 of width and height, which makes the coloured area a circle;
 * change them together.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', justifyContent: 'space-evenly', paddingTop: space.l },
  method: { alignItems: 'center', gap: space.xs },
  circle: {
    width: tpx(54),
    height: tpx(54),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: tpx(27),
  },
  icon: { width: tpx(26), height: tpx(26) },
})
