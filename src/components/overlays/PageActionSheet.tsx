/*
 * Shows a list of choices that slides up from the bottom edge and reports the outcome through the
 * callbacks in `options`. A tap on an item ends in `choose`, while the "Cancel" button, a tap
 * beside the sheet and the back button all end in `cancel`. Both tell the owner to close first;
 * the owner then sets `visible` to false, which starts the closing animation.
 */
import { Animated, Platform, Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transSafeBottomHeight } from '@/base/scale'
import { $t } from '@/i18n/language'
import type { PageActionSheetOptions } from '@/utils/pageActionSheet'

import { Press } from '../Press'
import { colors, shadow } from '../style'
import { Txt } from '../Txt'
import { useOpenAnimation } from '../useOpenAnimation'
import { Overlay } from './Overlay'

export interface PageActionSheetProps {
  visible: boolean
  /**
   * Still read during the closing animation, so the content has to stay in place until the sheet
   * is gone.
   */
  options: PageActionSheetOptions
  onClose: () => void
}

export function PageActionSheet({ visible, options, onClose }: PageActionSheetProps) {
  // `present` outlasts `visible`: the sheet stays mounted until it has slid out, and `leaving` is
  // true in between.
  const { present, progress } = useOpenAnimation(visible)
  if (!present) return null

  // `onClose` runs before the callback, so a callback that opens another sheet does so after this
  // one was told to close.
  const cancel = () => {
    onClose()
    options.cancel?.()
  }
  // `tapIndex` is the position in `itemList`, counted from 0: a tap on the third item reports 2.
  const choose = (tapIndex: number) => {
    onClose()
    options.success?.({ tapIndex })
  }
  // Maps `progress` to the distance below the final position. Halfway, at 0.5, the sheet is still
  // `tpx(400) / 2` too low, or `tpx(40) / 2` on the web, where it mostly fades in.
  const slide = progress.interpolate({
    inputRange: [0, 1],
    outputRange: [tpx(Platform.OS === 'web' ? 40 : 400), 0],
  })
  // While `leaving` is set, the overlay's shield lies over the sheet, so a second tap can't report
  // another choice.
  return (
    <Overlay layer="actionSheet" label={options.title} onRequestClose={cancel} leaving={!visible}>
      <Animated.View style={[styles.dim, { opacity: progress }]}>
        <Pressable style={styles.free} tabIndex={-1} accessible={false} onPress={cancel} />
      </Animated.View>
      <Animated.View style={[styles.sheet, { opacity: progress, transform: [{ translateY: slide }] }]}>
        <Choices options={options} onChoose={choose} onCancel={cancel} />
      </Animated.View>
    </Overlay>
  )
}

interface ChoicesProps {
  options: PageActionSheetOptions
  onChoose: (tapIndex: number) => void
  onCancel: () => void
}

function Choices({ options, onChoose, onCancel }: ChoicesProps) {
  // `title` and `cancelText` may be empty: then there is no heading, and the button gets the
  // translated default.
  const { title, itemList, destructiveButtonIndex, cancelText } = options
  const insets = useSafeAreaInsets()
  // Added to the safe area, not used instead of it. Android takes the `default` branch.
  const below = Platform.select({ ios: tpx(34), web: 0, default: tpx(20) })
  return (
    <View style={[styles.choices, { paddingBottom: transSafeBottomHeight(insets.bottom) + below }]}>
      {title ? <Txt style={styles.title}>{title}</Txt> : null}
      <ScrollView style={styles.items} bounces={false}>
        {itemList.map((item, index) => {
          // Without a `destructiveButtonIndex`, no index matches and all items look alike.
          const destroys = index === destructiveButtonIndex
          // Items are plain texts that may occur twice, so the index serves as the key.
          return (
            <Press
              key={index}
              onPress={() => onChoose(index)}
              style={[styles.item, destroys && styles.destructive]}
            >
              <Txt style={[styles.itemText, destroys && styles.destructiveText]}>{item}</Txt>
            </Press>
          )
        })}
      </ScrollView>
      <Press onPress={onCancel} style={styles.cancel}>
        <Txt style={[styles.itemText, styles.cancelText]}>{cancelText || $t('actions.cancel')}</Txt>
      </Press>
    </View>
  )
}

/**
 * Spread into both the title and the items, so that all rows are separated by the same line.
 */
const divider = { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: '#D9D9DE' }
const styles = StyleSheet.create({
  dim: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, backgroundColor: colors.dim },
  free: { flex: 1 },
  sheet: {
    marginTop: 'auto',
    maxHeight: '85%',
    backgroundColor: colors.surface,
    borderTopLeftRadius: tpx(12),
    borderTopRightRadius: tpx(12),
    overflow: 'hidden',
    ...shadow.up,
  },
  title: {
    paddingVertical: tpx(14),
    paddingHorizontal: tpx(16),
    color: '#8e8e93',
    fontSize: tpx(16),
    lineHeight: tpx(22),
    fontWeight: '500',
    textAlign: 'center',
    ...divider,
  },
  // If the window is too small for all items, they scroll, so that "Cancel" stays visible.
  choices: { flexShrink: 1 },
  items: { flexGrow: 0, flexShrink: 1 },
  item: { paddingVertical: tpx(14), paddingHorizontal: tpx(16), ...divider },
  itemText: { color: '#007aff', fontSize: tpx(18), lineHeight: tpx(24), textAlign: 'center' },
  destructive: { backgroundColor: '#fff5f5' },
  destructiveText: { color: '#ff3b30' },
  cancel: { margin: tpx(12), paddingVertical: tpx(12), borderRadius: 999, backgroundColor: '#f8f8f8' },
  cancelText: { fontWeight: '600' },
})
