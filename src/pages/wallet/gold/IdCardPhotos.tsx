/*
 * Renders an upload card for each side of the identity card and reports new photo addresses to the
 * parent, which owns them in `card`. Until the member has confirmed the notice, a pressable layer
 * lies over each card, so a tap opens the notice instead of the upload. Confirming it removes both
 * layers at once, as they depend on the same `acknowledged` flag. The help icon in the heading
 * shows a separate alert and does not touch that flag.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { UploadCard } from '@/components/upload/UploadCard'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { showAlert } from '@/utils/messages'

import { NoticeSheet } from './NoticeSheet'

/** For each side of the identity card: the field in the member's record, the caption and the example image. */
export const idCardSides = [
  ['idCardFront', 'goldRecharge.frontPhoto', 'idCardBlueFront'],
  ['idCardBack', 'goldRecharge.backPhoto', 'idCardBlueBack'],
] as const

/**
 * Resolves to 'idCardFront' | 'idCardBack'. This depends on the `as const` above: without it the
 * type would widen to string, and `card` would accept any key.
 */
type Side = (typeof idCardSides)[number][0]

interface IdCardPhotosProps {
  /** URLs of the photos. */
  card: Record<Side, string>
  /**
   * `address` is '' when the upload card reports an empty list, because the handler below
   * destructures the first entry with '' as its default. In the other direction, a side whose
   * address is '' starts with an empty image list.
   */
  onChange: (side: Side, address: string) => void
}

/** Uploads photos of both sides of the identity card. The first tap explains why they are needed. */
export function IdCardPhotos({ card, onChange }: IdCardPhotosProps) {
  // Kept in component state alone, so the notice has to be confirmed again after the component is
  // mounted anew. Closing the notice without confirming leaves it false and the layers in place.
  const [acknowledged, setAcknowledged] = useState(false)
  const explanation = useRef<PopupHandle>(null)
  return (
    <Card style={styles.photoCard}>
      <View style={styles.row}>
        <Txt role="heading" style={type.subtitle}>
          {$t('goldRecharge.idCard')}
        </Txt>
        <Press
          small
          label={$t('common.alert.prompt')}
          onPress={() => showAlert($t('common.alert.prompt'), $t('goldRecharge.helpTip'))}
        >
          <Picture source={loadImage('help')} tint={colors.textFaint} fit="contain" style={styles.icon} />
        </Press>
      </View>
      <View style={styles.photos}>
        {idCardSides.map(([field, caption, example]) => (
          <View key={field} style={styles.photo}>
            <UploadCard
              initImgList={card[field] ? [card[field]] : []}
              width={140}
              height={88}
              uploadImg={example}
              onImageChange={([address = '']) => onChange(field, address)}
            />
            <Txt style={styles.soft}>{$t(caption)}</Txt>
            {acknowledged ? null : (
              <Press
                still
                label={$t(caption)}
                onPress={() => explanation.current?.open()}
                style={styles.cover}
              />
            )}
          </View>
        ))}
      </View>
      <NoticeSheet
        ref={explanation}
        title={$t('goldRecharge.idCardAuthNotice')}
        button={$t('goldRecharge.idCardAuthConfirm')}
        onConfirm={() => setAcknowledged(true)}
      >
        <Txt style={type.body}>{$t('goldRecharge.idCardAuthContent')}</Txt>
      </NoticeSheet>
    </Card>
  )
}

/**
 * `cover` fills the nearest parent, which is the `photo` view, so it takes taps on the caption as
 * well as on the upload card. It has no background of its own, and the photo stays visible beneath
 * it.
 */
const styles = StyleSheet.create({
  photoCard: { gap: space.m, paddingVertical: space.l },
  photos: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
  photo: { alignItems: 'center', gap: space.s },
  // Older browsers ignore `left` and `right` for the width of a button.
  cover: { ...StyleSheet.absoluteFill, width: '100%' },
  row: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: space.s },
  icon: { width: tpx(18), height: tpx(18) },
  soft: { ...type.caption, flexShrink: 1, color: colors.textSoft },
})
