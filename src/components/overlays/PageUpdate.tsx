/*
 * Offers an update and then shows how its download proceeds. A press on the button switches the
 * dialog to its updating state and calls `onUpdate`; from then on the owner feeds in `progress`,
 * `received` and `total`. In this state neither the close button nor the back button closes the
 * dialog, so the owner decides when to unmount it.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

import { PrimaryButton } from '../PrimaryButton'
import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, shadow, space, type } from '../style'
import { Txt } from '../Txt'
import { Overlay } from './Overlay'

export interface PageUpdateProps {
  version?: number | string
  updateContent?: string
  /** Progress of the download, 0 to 100. */
  progress?: number
  /**
   * Shown next to the percentage exactly as passed, without a unit or conversion.
   */
  received?: number
  /**
   * Only text: the width of the bar comes from `progress`, not from `received / total`.
   */
  total?: number
  onClose: () => void
  onUpdate: () => void
  /**
   * While this is false, a press on the update button has no effect, but the dialog can still be
   * closed.
   */
  canUpdate: boolean
}

/** Dialog that offers a new version of the app. */
export function PageUpdate({
  version = 0,
  updateContent,
  progress = 0,
  received = 0,
  total = 0,
  onClose,
  onUpdate,
  canUpdate,
}: PageUpdateProps) {
  // Nothing here resets this, so it lasts until the dialog is unmounted.
  const [updating, setUpdating] = useState(false)

  const update = () => {
    // Has to come before `setUpdating`: otherwise the dialog could no longer be closed although no
    // update was started.
    if (!canUpdate) return
    setUpdating(true)
    onUpdate()
  }

  // `onRequestClose` is passed even during the update, when it does nothing. Without it, the back
  // button would act on the screen below. The bar stops at its full width, but the text isn't
  // capped: a `progress` of 104 fills the bar and reads "104%". The text is rounded while the busy
  // text compares the exact value, so 99.6 reads "100%" and still counts as updating.
  return (
    <Overlay layer="alert" onRequestClose={() => !updating && onClose()} label={$t('text.updateAvailable')}>
      <View style={styles.dim}>
        <View style={styles.card}>
          <Picture source={loadImage('updaterAssetsBg1')} fit="cover" style={styles.band} />
          <Picture source={loadImage('updaterAssetsBg2')} fit="contain" style={styles.figure} />
          <Press small label={$t('actions.close')} disabled={updating} onPress={onClose} style={styles.close}>
            <Picture source={loadImage('updaterAssetsClose')} style={styles.cross} />
          </Press>
          <Txt role="heading" style={type.title}>
            {$t('text.updateAvailable')}
          </Txt>
          <Txt style={styles.version}>
            {$t('text.newVersion')}: {version}
          </Txt>
          <Txt style={type.body}>{updateContent || $t('text.updateDescription')}</Txt>
          {updating ? (
            <View>
              <View style={styles.track}>
                <View style={[styles.bar, { width: `${Math.min(progress, 100)}%` }]} />
              </View>
              <Txt style={styles.amount}>
                {Math.round(progress)}% ({received} / {total})
              </Txt>
            </View>
          ) : null}
          <PrimaryButton
            text={$t('text.updateNow')}
            busyText={$t(progress < 100 ? 'actions.updating' : 'actions.checkingUpdate')}
            busy={updating}
            onPress={update}
          />
        </View>
      </View>
    </Overlay>
  )
}

/**
 * The figure starts 50 above the card and is 140 high, so it ends 90 below the card's top edge,
 * within the band of 110. The top padding of 126 leaves 16 between the band and the first text.
 * All these values are scaled by `tpx`, so change them together.
 */
const styles = StyleSheet.create({
  dim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.7)' },
  card: {
    width: tpx(300),
    padding: space.xl,
    paddingTop: tpx(126),
    gap: space.m,
    borderRadius: radius.sheet,
    backgroundColor: colors.surface,
    ...shadow.raised,
  },
  band: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: tpx(110),
    borderTopLeftRadius: radius.sheet,
    borderTopRightRadius: radius.sheet,
  },
  figure: { position: 'absolute', top: tpx(-50), alignSelf: 'center', width: tpx(120), height: tpx(140) },
  close: { position: 'absolute', top: tpx(-44), right: 0 },
  cross: { width: tpx(28), height: tpx(28) },
  version: { ...type.strong, color: colors.accent },
  track: { height: tpx(6), borderRadius: radius.pill, backgroundColor: colors.field, overflow: 'hidden' },
  bar: { height: '100%', backgroundColor: colors.accent },
  amount: { ...type.caption, color: colors.textSoft, textAlign: 'center', marginTop: space.xs },
})
