/*
 * Draws a row with a title that fills the free width and, if wanted, a second press area at its
 * end. It keeps no state: texts, sizes and both handlers come from the props, and title and link
 * share one colour and one text size.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { space } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

export interface UniNoticeBarProps {
  text: string
  /**
   * If empty, an arrow takes the place of the text, and `actions.more` remains as the label of the
   * press area.
   */
  moreText?: string
  backgroundColor?: string
  fontSize?: number
  showIcon?: boolean
  showGetMore?: boolean
  onPress?: () => void
  onGetMore?: () => void
}

const colour = '#FF9A43'

/** Strip with the title of a notice and a link to all notices. */
export function UniNoticeBar({
  text,
  moreText = '',
  backgroundColor = '#FFF9EA',
  fontSize = 14,
  showIcon = false,
  showGetMore = false,
  onPress,
  onGetMore,
}: UniNoticeBarProps) {
  // The default value covers a missing size, this check also 0 and negative ones: 12 gives
  // `tpx(12)`, 0 gives `tpx(14)`.
  const words = { ...styles.words, fontSize: tpx(fontSize > 0 ? fontSize : 14) }
  return (
    <View style={[styles.bar, { backgroundColor }]}>
      <Press onPress={onPress} style={styles.notice}>
        {showIcon ? (
          <Picture source={loadImage('notice')} fit="contain" tint={colour} style={styles.icon} />
        ) : null}
        <Txt numberOfLines={1} style={[styles.text, words]}>
          {text}
        </Txt>
      </Press>
      {showGetMore ? (
        <Press small label={moreText || $t('actions.more')} onPress={onGetMore}>
          {moreText ? (
            <Txt style={words}>{moreText}</Txt>
          ) : (
            <Picture source={loadImage('right')} fit="contain" tint={colour} style={styles.arrow} />
          )}
        </Press>
      ) : null}
    </View>
  )
}

/**
 * `flex: 1` on `notice` keeps the link at the end of the row, however short the title is.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
  notice: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.s, paddingVertical: space.m },
  icon: { width: tpx(18), height: tpx(18) },
  text: { flex: 1 },
  words: { color: colour, fontWeight: 'bold' },
  arrow: { width: tpx(16), height: tpx(16) },
})
