/*
 * Draws a parcel as a card with its number, state, photo and facts. The caller owns the selection
 * and passes it in as `checked`, while the card itself keeps just whether its facts are expanded.
 * Checkbox, photo, arrow and facts are separate press targets, so that a press on one doesn't
 * trigger another. `StateTag` and `Photo` derive what they show from the parcel's status.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { CopyButton } from '@/components/CopyButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { previewImages } from '@/components/preview/previewImages'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { base } from '@/config/theme'
import { $t } from '@/i18n/language'
import type { MemberPackage, PackageImage } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { forecast, isInStorage, openParcelDetail } from '../model'
import { ParcelCells } from './ParcelCells'

/**
 * Only `itemData` is required. Without the other props, the card has a checkbox that isn't ticked,
 * a state tag, and facts that open the parcel's details.
 */
export interface DeclarationStyleItemProps {
  itemData: MemberPackage
  /**
   * Controlled by the caller: a press doesn't change the tick until this prop changes.
   */
  checked?: boolean
  /**
   * If false, the checkbox is left out, not just disabled.
   */
  isCanChecked?: boolean
  /**
   * Receives the state before the press, so `checked` is true when the user wants to deselect. It
   * is also called for parcels that aren't in storage; the caller has to decide whether they can
   * be selected.
   */
  onRadioClick?: (checked: boolean, parcel: MemberPackage) => void
  /**
   * Hides the state tag, not the card.
   */
  hiddenState?: boolean
  /**
   * Affects the facts only. The photo preview and the arrow still work.
   */
  disabledOpenDetail?: boolean
  /** Whether to show the waybill number of the first leg, even if the parcel has one for the last leg. */
  isFixedFirstPackageNo?: boolean
  /** Photos of the parcel. Default: the photos in the parcel's record. */
  imgPaths?: PackageImage[]
}

/**
 * One shared array, so the fallback keeps the same identity from render to render. It must not be
 * changed in place.
 */
const noPhotos: PackageImage[] = []

/** Card of a parcel in a list. */
export function DeclarationStyleItem({
  itemData,
  checked = false,
  isCanChecked = true,
  onRadioClick,
  hiddenState = false,
  disabledOpenDetail = false,
  isFixedFirstPackageNo = false,
  imgPaths = noPhotos,
}: DeclarationStyleItemProps) {
  // Local to this card: the parent isn't told, and the state is lost when the card unmounts.
  const [expanded, setExpanded] = useState(false)
  const { firstWaybillNo = '', tailWaybillNo } = itemData
  // With first number "A1" and last number "B2" this gives "B2", or "A1" if
  // `isFixedFirstPackageNo` is set. The `?? ''` matters because `String(undefined)` would be the
  // text "undefined", which would win over the first number.
  const number = (!isFixedFirstPackageNo && String(tailWaybillNo ?? '')) || firstWaybillNo
  // An empty `imgPaths` counts as not given, so the photos in the record are used then as well.
  const photos = imgPaths.length ? imgPaths : (itemData.imagePaths ?? noPhotos)
  // `undefined` also tells the code below to put the facts in a plain `View`, so they don't react
  // to presses as a whole.
  const open = disabledOpenDetail ? undefined : () => openParcelDetail(itemData)
  // Built once, because the same content goes into either the pressable or the plain frame.
  const facts = <ParcelCells parcel={itemData} expanded={expanded} onOpen={open} />

  // The circle of a parcel that isn't in storage looks dimmed, but stays pressable so that the
  // caller can explain why the parcel can't be selected.
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        {isCanChecked ? (
          <Press
            role="checkbox"
            aria-checked={checked}
            label={number}
            onPress={() => onRadioClick?.(checked, itemData)}
            style={styles.circleArea}
          >
            <View style={!isInStorage(itemData) && styles.circleOff}>
              <CheckCircle isSelected={checked} size={22} />
            </View>
          </Press>
        ) : null}
        <View style={styles.numberArea}>
          <Txt style={styles.caption}>{`${$t('text.trackingNumber')}:`}</Txt>
          <View style={styles.numberLine}>
            <Txt numberOfLines={1} style={styles.number}>
              {number}
            </Txt>
            <CopyButton text={number} doneKey="messages.copySuccess" />
          </View>
        </View>
        {hiddenState ? null : <StateTag parcel={itemData} />}
      </View>

      <View style={styles.body}>
        <View>
          <Photo parcel={itemData} photos={photos} />
          <Press
            small
            label={$t(expanded ? 'actions.collapse' : 'actions.expand')}
            aria-expanded={expanded}
            onPress={() => setExpanded(!expanded)}
            style={styles.toggle}
          >
            <Picture
              source={loadImage(expanded ? 'arrowUp' : 'arrowDown')}
              fit="contain"
              tint={colors.textFaint}
              style={styles.arrow}
            />
          </Press>
        </View>
        {open ? (
          <Press frame still={false} onPress={open} style={styles.facts}>
            {facts}
          </Press>
        ) : (
          <View style={styles.facts}>{facts}</View>
        )}
      </View>
    </View>
  )
}

/**
 * Picks the text in order: arrival in storage, then forecast, then the status name from the
 * record. If that name is missing too, there is no tag.
 */
function StateTag({ parcel }: { parcel: MemberPackage }) {
  const arrived = isInStorage(parcel)
  const text = arrived
    ? $t('text.waitingForCollection')
    : String(parcel.packageStatus) === forecast
      ? $t('text.waitingForStorage')
      : parcel.packageStatusName
  return text ? (
    <View style={[styles.tag, arrived && styles.tagArrived]}>
      <Txt style={[styles.tagText, arrived && styles.tagTextArrived]}>{text}</Txt>
    </View>
  ) : null
}

/**
 * Thumbnail with the warehouse's name across its lower edge. It falls back to a default image if
 * the first photo has no `resizeUrl`.
 */
function Photo({ parcel, photos }: { parcel: MemberPackage; photos: PackageImage[] }) {
  const warehouse = getTransfersTextByKey(parcel.warehouseName) || parcel.warehouseCode
  // A forecast parcel gets no badge, even if its record names a warehouse. The value can be an
  // empty string, so the ternary below tests it and never hands the string itself to the `View`.
  const hasBadge = warehouse && String(parcel.packageStatus) !== forecast
  const content = (
    <>
      <Picture
        source={photos[0]?.resizeUrl || loadImage('defaultImage')}
        label={photos.length ? $t('text.image') : undefined}
        style={styles.photo}
      />
      {hasBadge ? (
        <View style={styles.badge}>
          <Picture source={loadImage('warehouseLine')} fit="contain" tint="#fff" style={styles.badgeIcon} />
          <Txt numberOfLines={1} style={styles.badgeText}>
            {warehouse}
          </Txt>
        </View>
      ) : null}
    </>
  )
  // Without photos there is nothing to preview, so the image isn't pressable.
  if (!photos.length) return <View>{content}</View>
  // The preview gets `url` of the photos, whereas the thumbnail uses the `resizeUrl` of the first
  // one.
  return <Press onPress={() => previewImages(photos.map(({ url }) => url))}>{content}</Press>
}

/**
 * The badge is placed relative to this size: its top is 76 - 18 = 58 units down and it is 18 high,
 * so it ends at the photo's lower edge. Change the size here and both follow.
 */
const photoSize = tpx(76)

/**
 * The negative left margin of `circleArea` cancels the card's padding, so the touch area reaches
 * the card's edge. The automatic top margin of `toggle` pushes the arrow to the bottom of the
 * photo column when the facts are taller.
 */
const styles = StyleSheet.create({
  card: {
    marginHorizontal: space.m,
    marginTop: space.m,
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  head: { flexDirection: 'row', alignItems: 'center' },
  circleArea: {
    width: touchTarget,
    height: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    marginVertical: -space.xs,
    marginLeft: -space.m,
  },
  circleOff: { borderRadius: radius.pill, backgroundColor: colors.textFaint, opacity: 0.2 },
  numberArea: { flex: 1 },
  caption: { ...type.caption, color: colors.textFaint },
  numberLine: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  number: { ...type.strong, flexShrink: 1 },
  tag: {
    alignSelf: 'flex-start',
    marginLeft: space.s,
    paddingHorizontal: space.s,
    paddingVertical: tpx(2),
    borderRadius: radius.s,
    backgroundColor: base.themeStatusBarColor1,
  },
  tagArrived: { backgroundColor: base.themeStatusBarColor2 },
  tagText: { fontSize: tpx(11), lineHeight: tpx(16), color: base.themeStatusBarTextColor1 },
  tagTextArrived: { color: base.themeStatusBarTextColor2 },
  body: { flexDirection: 'row', gap: space.m, marginTop: space.s },
  photo: { width: photoSize, height: photoSize, borderRadius: radius.m, backgroundColor: colors.field },
  badge: {
    position: 'absolute',
    top: photoSize - tpx(18),
    width: photoSize,
    height: tpx(18),
    flexDirection: 'row',
    alignItems: 'center',
    gap: tpx(2),
    paddingHorizontal: tpx(2),
    borderBottomLeftRadius: radius.m,
    borderBottomRightRadius: radius.m,
    backgroundColor: colors.dim,
  },
  badgeIcon: { width: tpx(10), height: tpx(10) },
  badgeText: { flex: 1, fontSize: tpx(11), color: colors.onAccent },
  toggle: { alignSelf: 'flex-start', marginTop: 'auto', paddingTop: space.s },
  arrow: { width: tpx(18), height: tpx(18) },
  facts: { flex: 1, gap: space.s },
})
