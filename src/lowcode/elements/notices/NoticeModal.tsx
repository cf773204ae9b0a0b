/*
 * Shows one notice of a list in an overlay, with its title, HTML text and position in the list.
 * The parent owns the index and the visibility: the buttons only call its callbacks, and the popup
 * changes when new props arrive. An opening animation drives the opacity and decides how long the
 * popup stays rendered. The large variant changes the size and shows words instead of icons.
 */
import { Animated, ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { HtmlRender } from '@/components/html/HtmlRender'
import { Overlay } from '@/components/overlays/Overlay'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useViewport } from '@/components/useViewport'
import { useOpenAnimation } from '@/components/useOpenAnimation'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { Notice } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

export interface NoticeModalProps {
  visible: boolean
  notices: Notice[]
  /**
   * Zero-based. The footer shows it plus one, so index 0 of three notices reads '1/3'.
   */
  currentIndex: number
  onClose: () => void
  /**
   * The parent must close the popup in this callback as well, since the popup doesn't call
   * `onClose` after it.
   */
  onClose3Day: () => void
  onPrevious: () => void
  onNext: () => void
  /** Whether the popup is larger and its buttons have text. */
  isLarge?: boolean
}

/** Popup with the text of a notice, and buttons for the previous and the next one. */
export function NoticeModal(props: NoticeModalProps) {
  const { visible, notices, currentIndex, onClose, onClose3Day, onPrevious, onNext, isLarge = false } = props
  const window = useViewport()
  // Undefined if the index is -1 or past the end, hence the explicit type.
  const notice: Notice | undefined = notices[currentIndex]
  // Both hooks must run before the early return below, because React needs the same order of hooks
  // on each render.
  const { present, progress } = useOpenAnimation(visible && Boolean(notice))
  // Tests `present` instead of `visible`, so that the overlay can still be rendered with `leaving`
  // set after the parent has closed it. For that, the parent has to keep the notice in the list:
  // without one, the popup disappears at once.
  if (!present || !notice) return null

  // The large size follows the window: 400 x 800 gives 360 x 640. In both cases the style `box`
  // limits the height to 90%, which matters for the fixed size on low screens.
  const size = isLarge
    ? { width: 0.9 * window.width, height: 0.8 * window.height }
    : { width: tpx(345), height: tpx(500) }
  const title = getTransfersTextByKey(notice.title ?? '')
  const snoozeText = isLarge ? $t('common.prompt.in3daysDontOpen') : `✕ ${$t('actions.in3daysDontOpen')}`
  // The `key` of the scroll view creates a new one for each notice, so that the next text starts
  // at the top. The HTML gets the width of the box minus its padding on both sides. The button for
  // the previous notice is left out at the first one, and the button for the next at the last, so
  // a single notice has only the close button.
  return (
    <Overlay layer="sheet" label={title} leaving={!visible} hidesWithScreen onRequestClose={onClose}>
      <Animated.View style={[styles.dim, { opacity: progress }]}>
        <View style={[styles.box, size]}>
          <View style={styles.header}>
            <Txt role="heading" style={styles.title}>
              {title}
            </Txt>
            <Press onPress={onClose3Day} style={styles.silence}>
              <Txt style={styles.soft}>{snoozeText}</Txt>
            </Press>
          </View>
          <ScrollView key={currentIndex} showsVerticalScrollIndicator={false} style={styles.body}>
            <HtmlRender html={getTransfersTextByKey(notice.content ?? '')} width={size.width - 2 * space.l} />
          </ScrollView>
          <View style={styles.footer}>
            <Txt style={styles.soft}>{`${currentIndex + 1}/${notices.length}`}</Txt>
            {currentIndex > 0 ? (
              <FooterButton
                text={$t('actions.viewPrev')}
                icon="arrowUp"
                angle="270deg"
                {...{ isLarge }}
                onPress={onPrevious}
              />
            ) : null}
            {currentIndex < notices.length - 1 ? (
              <FooterButton
                text={$t('actions.viewNext')}
                icon="arrowUp"
                angle="90deg"
                {...{ isLarge }}
                onPress={onNext}
              />
            ) : null}
            <FooterButton text={$t('actions.close')} icon="close" {...{ isLarge }} onPress={onClose} />
          </View>
        </View>
      </Animated.View>
    </Overlay>
  )
}

interface FooterButtonProps {
  text: string
  icon: string
  /**
   * Rotation of the icon, as a text with a unit. Both directions use the same arrow icon: 270deg
   * for the previous notice and 90deg for the next.
   */
  angle?: string
  isLarge: boolean
  onPress: () => void
}

/**
 * The label is set in both variants, because the icon alone gives a screen reader no text.
 */
const FooterButton = ({ text, icon, angle = '0deg', isLarge, onPress }: FooterButtonProps) => (
  <Press label={text} onPress={onPress} style={styles.turn}>
    {isLarge ? (
      <Txt style={styles.word}>{text}</Txt>
    ) : (
      <Picture
        source={loadImage(icon)}
        fit="contain"
        tint={colors.textSoft}
        style={[styles.icon, { transform: [{ rotate: angle }] }]}
      />
    )}
  </Press>
)

/**
 * `body` takes the height that the header and footer leave, so a long text scrolls while the
 * buttons stay in view. `silence` is limited to 55% of the width so that a long translation leaves
 * room for the title.
 */
const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.dim },
  box: {
    maxHeight: '90%',
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
  },
  header: { flexDirection: 'row', gap: space.m, paddingTop: space.l, paddingBottom: space.m },
  title: { flex: 1, ...type.subtitle },
  silence: { maxWidth: '55%', paddingVertical: space.xs },
  soft: { ...type.caption, color: colors.textSoft },
  body: { flex: 1 },
  footer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', minHeight: touchTarget },
  turn: { minWidth: touchTarget, minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  word: { ...type.body, color: colors.accent, paddingHorizontal: space.s },
  icon: { width: tpx(18), height: tpx(18) },
})
