import { Platform, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transSafeBottomHeight } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

const ways = {
  wechat: { icon: 'wechatFilled', label: 'text.wechat', color: '#8edb71', needsPhone: true },
  line: { icon: 'lineFilled', label: 'text.line', color: '#06c755', needsPhone: true },
  copy: { icon: 'shareCopy', label: 'actions.copyLink', color: '#6ca4f7', needsPhone: false },
  save: { icon: 'shareDownload', label: 'actions.downloadImgs', color: '#fe6875', needsPhone: false },
  other: { icon: 'shareMore', label: 'actions.other', color: '#e7e8e8', needsPhone: true },
}
export type ShareWay = keyof typeof ways
const savesPoster = (way: ShareWay) => way === 'line' || way === 'save'

interface ShareBarProps {
  disabled: boolean
  /** Whether the posters have loaded, so that they can be saved. */
  hasPosters: boolean
  hidesWechat?: boolean
  onShare: (way: ShareWay) => void
}

/** Buttons to share an invitation. The web app can only copy and save. */
export function ShareBar({ disabled, hasPosters, hidesWechat, onShare }: ShareBarProps) {
  const { bottom } = useSafeAreaInsets()
  const offered = (Object.keys(ways) as ShareWay[]).filter(
    (way) => !(ways[way].needsPhone && Platform.OS === 'web') && !(way === 'wechat' && hidesWechat),
  )
  return (
    <View style={[styles.bar, { paddingBottom: transSafeBottomHeight(bottom) + space.l }]}>
      {offered.map((way) => (
        <Press
          key={way}
          disabled={disabled || (!hasPosters && savesPoster(way))}
          onPress={() => onShare(way)}
          style={styles.way}
        >
          <View style={[styles.circle, { backgroundColor: ways[way].color }]}>
            <Picture source={loadImage(ways[way].icon)} fit="contain" tint="#fff" style={styles.icon} />
          </View>
          <Txt style={type.caption}>{$t(ways[way].label)}</Txt>
        </Press>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', justifyContent: 'space-evenly', paddingTop: space.l },
  way: { alignItems: 'center', gap: space.xs },
  circle: {
    width: tpx(54),
    height: tpx(54),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: tpx(27),
  },
  icon: { width: tpx(26), height: tpx(26) },
})
