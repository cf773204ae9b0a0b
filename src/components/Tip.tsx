/*
 * Notice strip with an icon, a text and, if asked for, an action button and a close button.
 * Whether it is visible is the component's own state: closing hides it first and then tells the
 * parent through `onClose`, so the parent doesn't have to remove it.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { tipCloseIcon, tipIcon } from '@/config/site'
import { $t } from '@/i18n/language'

import { Picture } from './Picture'
import { Press } from './Press'
import { Txt } from './Txt'

export interface TipProps {
  text?: string
  /** URL of an image. */
  icon?: string
  /** In points, already scaled. */
  iconSize?: number
  /** In points, already scaled; "auto" takes the available width. */
  width?: number | 'auto'
  gray?: boolean
  /**
   * Shows the action button. `buttonText` and `onRightClick` have no effect without it.
   */
  button?: boolean
  buttonText?: string
  /** Whether the button has no border. */
  buttonActive?: boolean
  onRightClick?: () => void
  close?: boolean
  onClose?: () => void
}

/** Notice that members can close. It is shown again when the screen is reopened. */
export function Tip({
  text = '订阅我们获取新通知',
  icon = tipIcon,
  iconSize = tpx(25),
  width = tpx(355),
  gray = false,
  button = false,
  buttonText = '去开启',
  buttonActive = false,
  onRightClick,
  close = false,
  onClose,
}: TipProps) {
  const [visible, setVisible] = useState(true)
  // Has to stay below the hook, since hooks must run in the same order on every render.
  if (!visible) return null

  const closeStrip = () => {
    setVisible(false)
    onClose?.()
  }
  // An `icon` keeps its own colours. If it is empty, the built-in notice icon is shown instead,
  // tinted to match the text.
  return (
    <View style={[styles.strip, { width }, gray && styles.stripGray, close && styles.stripWithClose]}>
      <Picture
        source={icon || loadImage('notice')}
        tint={icon ? undefined : gray ? softText : warm}
        fit="contain"
        style={{ width: iconSize, height: iconSize }}
      />
      <Txt style={[styles.text, gray && styles.textGray]}>{text}</Txt>
      {button ? (
        <Press
          small
          onPress={() => onRightClick?.()}
          style={[styles.button, buttonActive && styles.buttonPlain]}
        >
          <Txt style={styles.buttonText}>{buttonText}</Txt>
        </Press>
      ) : null}
      {close ? (
        <Press small label={$t('actions.close')} onPress={closeStrip} style={styles.close}>
          <Picture source={tipCloseIcon || loadImage('close')} fit="contain" style={styles.closePicture} />
        </Press>
      ) : null}
    </View>
  )
}

/**
 * Both colours must stay above `styles`, which reads them while the module loads.
 */
const warm = 'rgba(252, 111, 52, 1)'
const softText = '#77787A'

/**
 * The close button lies outside the row's layout, so `stripWithClose` reserves its place: it
 * covers 9 + 16 = 25 of the 36 units of right padding, which leaves 11 before the text. The
 * minimum height of 40 centres it in a strip of one line: 12 above, 16 for the icon, 12 below.
 * `buttonPlain` only makes the border transparent, so the button keeps its size.
 */
const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: tpx(8),
    paddingTop: tpx(6),
    paddingRight: tpx(25.5),
    paddingBottom: tpx(8),
    paddingLeft: tpx(13),
    borderRadius: tpx(12),
    backgroundColor: 'rgba(253, 240, 231, 1)',
  },
  stripGray: { backgroundColor: '#FAFAFA' },
  stripWithClose: { minHeight: tpx(40), paddingRight: tpx(36) },
  text: {
    flex: 1,
    minWidth: tpx(100),
    fontSize: tpx(14),
    lineHeight: tpx(20),
    fontWeight: '600',
    color: warm,
  },
  textGray: { fontWeight: '400', color: softText },
  button: {
    height: tpx(24),
    justifyContent: 'center',
    paddingHorizontal: tpx(10),
    borderWidth: 1,
    borderColor: warm,
    borderRadius: tpx(12),
  },
  buttonPlain: { borderColor: 'transparent' },
  buttonText: { fontSize: tpx(10), fontWeight: '600', color: warm },
  close: { position: 'absolute', top: tpx(12), right: tpx(9) },
  closePicture: { width: tpx(16), height: tpx(16) },
})
