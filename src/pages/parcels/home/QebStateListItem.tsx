/*
 * Draws one parcel as a card with a coloured state tag, its facts, and buttons for photos and
 * editing. `tagOf` reduces the parcel's state to a text, a text colour and a ready flag, and the
 * card uses that flag again for the background of the tag and the colour of the warehouse. Apart
 * from the progress of the photos the card keeps no state: taps and edits go to the parent.
 */
import { StyleSheet, View } from 'react-native'

import { parseFlag } from '@/base/json'
import { tpx } from '@/base/scale'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'

import { forecast, isInStorage, type FormattedPackage } from '../model'
import { CopyNumber, numberOf, ParcelFacts, noValue, warehouseOf } from './ParcelFacts'
import { PillButton } from './PillButton'
import { useStoragePhotos } from './useStoragePhotos'

interface QebStateListItemProps {
  itemData: FormattedPackage
  /**
   * Called by a tap on the card and by a tap on the number, with the same parcel.
   */
  onClick: (parcel: FormattedPackage) => void
  onEditItem: (parcel: FormattedPackage) => void
}

const orange = '#FF783A'
const green = '#11BA0E'

/**
 * `isReady` means that the parcel is in storage, even if it is still waiting. It sets the tag's
 * background separately from the text colour, so a parcel that can be applied for has orange text
 * on the background of ready parcels.
 */
function tagOf(parcel: FormattedPackage) {
  if (isInStorage(parcel)) {
    // The flag needs parsing: in a plain condition, a string such as "0" would count as true.
    return parseFlag(parcel.isCanCollection)
      ? { text: $t('text.canApply'), color: orange, isReady: true }
      : { text: $t('text.waitingForCollection'), color: green, isReady: true }
  }
  // A forecast has a fixed text. Other states show the name that came with the parcel, with
  // `stateName` as the fallback for an empty `packageStatusName`.
  const text =
    String(parcel.packageStatus) === forecast
      ? $t('text.waitingForStorage')
      : getTransfersTextByKey(parcel.packageStatusName || parcel.stateName)
  return { text, color: orange, isReady: false }
}

export function QebStateListItem({ itemData: parcel, onClick, onEditItem }: QebStateListItemProps) {
  const [isLoadingPhotos, openPhotos] = useStoragePhotos(parcel)
  const tag = tagOf(parcel)
  // In the tag's style array later entries win, so the colour from `tagOf` comes last and
  // overrides one set by the base style.
  return (
    <Press frame onPress={() => onClick(parcel)} style={styles.card}>
      <View style={styles.head}>
        <View style={styles.numberArea}>
          <Txt style={styles.caption}>{$t('text.trackingNumber')}</Txt>
          <View style={styles.numberLine}>
            <Press small="tall" role="link" onPress={() => onClick(parcel)} style={styles.number}>
              <Txt numberOfLines={1} style={type.strong}>
                {numberOf(parcel) || noValue}
              </Txt>
            </Press>
            <CopyNumber parcel={parcel} />
          </View>
        </View>
        <Txt style={[styles.tag, tag.isReady && styles.tagReady, { color: tag.color }]}>{tag.text}</Txt>
      </View>
      <View style={styles.body}>
        <ParcelFacts parcel={parcel} warehouse={warehouseOf(parcel)} isWarehouseBlue={tag.isReady} />
        <View style={styles.actions}>
          <PillButton text={$t('text.image')} busy={isLoadingPhotos} onPress={openPhotos} />
          <PillButton text={$t('text.modify')} onPress={() => onEditItem(parcel)} />
        </View>
      </View>
    </Press>
  )
}

/**
 * `overflow: 'hidden'` on the card clips the tinted head to the rounded corners. The tag has it
 * too, since iOS does not otherwise clip a text's background to its radius.
 */
const styles = StyleSheet.create({
  card: { borderRadius: radius.l, overflow: 'hidden', backgroundColor: colors.surface, ...shadow.card },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    backgroundColor: colors.warningSoft,
  },
  numberArea: { flex: 1 },
  caption: { fontSize: tpx(11), lineHeight: tpx(16), color: colors.textSoft },
  numberLine: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  number: { flexShrink: 1 },
  tag: {
    ...type.caption,
    paddingHorizontal: space.s,
    paddingVertical: tpx(2),
    borderRadius: radius.s,
    overflow: 'hidden',
    backgroundColor: '#FFEBE5',
  },
  tagReady: { backgroundColor: '#EFFFE5' },
  body: { gap: space.m, padding: space.m },
  actions: { flexDirection: 'row', justifyContent: 'flex-end', gap: space.s },
})
