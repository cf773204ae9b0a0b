/*
 * Renders one purchase order as a card with a checkbox, its goods, the amount paid and a tile for
 * each parcel. The checkbox state isn't stored but derived from the parcels and the selection
 * passed in, and a press reports the whole parcel list to the parent. Goods lead to the order's
 * page and tiles to the parcel's page. Prices arrive in fen and pass through one helper before
 * they are shown.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { CheckCircle } from '@/components/CheckCircle'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { base } from '@/config/theme'
import { $t } from '@/i18n/language'
import type { MemberPackage, PackageImage } from '@/services/mainApi/types'
import type { PackageTbOrder, TbGlobalPurchaseOrderLine } from '@/services/mallApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { navigationService } from '@/utils/navigationService'

import type { Selection } from '../selectedParcels'
import { isInStorage, openParcelDetail, splitFormatNumber, type PhotoBook } from '../model'

interface TbDeclarationStyleItemProps {
  item: PackageTbOrder
  /**
   * Looked up by parcel id. Only the presence of a key counts here; the value stored under it is
   * never read.
   */
  selectedPackageIdsMap?: Selection
  /**
   * Photos by first waybill number, not by parcel id. A tile uses the first photo of its entry and
   * falls back to the default image.
   */
  firstWaybillNoImageListDataMap?: PhotoBook
  /**
   * Gets all parcels of the order with the state they should have next. Without this callback a
   * press has no effect.
   */
  onPackageSelect?: (parcels: MemberPackage[], isAdded: boolean) => void
}

/**
 * Converts fen to yuan with two decimals: 12345 becomes "123.45" and 5 becomes "0.05". Missing or
 * non-numeric input gives "0.00", so that NaN never reaches the card.
 */
const yuan = (fen?: number | string) => ((Number(fen) || 0) / 100).toFixed(2)

/** Card of a purchase order with its goods and parcels. Members can only select all parcels of the order together. */
export function TbDeclarationStyleItem({
  item: order,
  selectedPackageIdsMap = {},
  firstWaybillNoImageListDataMap = {},
  onPackageSelect,
}: TbDeclarationStyleItemProps) {
  // The parcels have no default, unlike the goods. A missing list makes both checks below false,
  // which leaves the checkbox disabled.
  const { detailResults = [], qzOrderPackageRespDTOList: parcels } = order
  // A single parcel that isn't in storage blocks the whole order. With two stored parcels and one
  // still on its way, none of the three can be selected from this card.
  const selectable = Boolean(parcels?.every(isInStorage))
  // True only if every parcel is selected. With two of three selected the box is unchecked, and a
  // press reports all three as added, so the parent must accept parcels that it already holds.
  // Requiring `selectable` keeps a disabled box from looking checked.
  const checked = selectable && Boolean(parcels?.every(({ id }) => Object.hasOwn(selectedPackageIdsMap, id)))
  // Also serves as the label of the checkbox, which has no text of its own.
  const shopName = getTransfersTextByKey(order.shopName)
  // Shared by all goods lines, since they belong to one order. It needs both ids, which come from
  // the order and not from the line.
  const openOrder = () =>
    navigationService.navigate('OrderDetail', { purchaseId: order.purchaseId, orderId: order.orderId })

  // A goods line without an id takes its index as key. That works as long as such lines keep their
  // order.
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Press
          role="checkbox"
          aria-checked={checked}
          label={shopName}
          disabled={!selectable}
          onPress={() => onPackageSelect?.(parcels ?? [], !checked)}
          style={styles.circleArea}
        >
          <View style={!selectable && styles.circleOff}>
            <CheckCircle isSelected={checked} color={base.themeLightActiveColor1} />
          </View>
        </Press>
        <Picture source={loadImage('tbTag')} fit="contain" style={styles.marketplace} />
        <Txt numberOfLines={1} style={styles.shop}>
          {shopName}
        </Txt>
        <Txt style={styles.state}>{order.statusName}</Txt>
      </View>

      {detailResults.map((line, index) => (
        <GoodsLine key={line.id ?? index} line={line} onPress={openOrder} />
      ))}

      <Txt style={styles.paid}>
        {`${$t('text.includeServiceFee')} ${$t('text.actualPayment')} `}
        <Txt style={styles.amount}>{`¥${yuan(order.orderMoney)}`}</Txt>
      </Txt>

      {parcels?.length ? (
        <View style={styles.parcels}>
          {parcels.map((parcel) => (
            <ParcelTile
              key={parcel.id}
              parcel={parcel}
              photo={firstWaybillNoImageListDataMap[parcel.firstWaybillNo ?? '']?.[0]}
            />
          ))}
        </View>
      ) : null}
    </View>
  )
}

function GoodsLine({ line, onPress }: { line: TbGlobalPurchaseOrderLine; onPress: () => void }) {
  // The two parts are drawn in different sizes: 1990 fen become "19.90", with the whole yuan
  // larger. The markup puts the decimal point back, so `decimals` must come without it.
  const [whole, decimals] = splitFormatNumber(yuan(line.price))
  return (
    <Press role="link" onPress={onPress} style={styles.goods}>
      <Picture source={line.image || loadImage('defaultImage')} style={styles.goodsPicture} />
      <View style={styles.goodsText}>
        <Txt numberOfLines={1} style={type.body}>
          {getTransfersTextByKey(line.title)}
        </Txt>
        <Txt numberOfLines={2} style={styles.spec}>
          {getTransfersTextByKey(line.spec)}
        </Txt>
      </View>
      <View style={styles.goodsFigures}>
        <Txt style={styles.price}>
          ￥<Txt style={styles.priceWhole}>{whole}</Txt>
          {`.${decimals}`}
        </Txt>
        <Txt style={styles.quantity}>{`×${line.quantity ?? ''}`}</Txt>
      </View>
    </Press>
  )
}

/**
 * The arrival label uses the same isInStorage check as the order's checkbox, so a tile marked as
 * not arrived shows the member why the order can't be selected.
 */
function ParcelTile({ parcel, photo }: { parcel: MemberPackage; photo?: PackageImage }) {
  // A press opens this parcel, unlike the goods lines, which open the order. The label lies over
  // the top of the photo, and the frame clips both to its rounded corners.
  return (
    <Press role="link" onPress={() => openParcelDetail(parcel)} style={styles.parcel}>
      <View style={styles.photoFrame}>
        <Picture source={photo?.resizeUrl || loadImage('defaultImage')} style={styles.photo} />
        <Txt numberOfLines={1} style={styles.arrival}>
          {$t(isInStorage(parcel) ? 'text.arrived' : 'text.notArrived')}
        </Txt>
      </View>
      <Txt numberOfLines={1} style={styles.parcelNumber}>
        {parcel.memberPackageNo}
      </Txt>
    </Press>
  )
}

/**
 * The checkbox area keeps the full touch size, while its negative margins take back part of that
 * space, so it doesn't stretch the head row or push the shop name far to the right.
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
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  circleArea: {
    width: touchTarget,
    height: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    marginVertical: -space.s,
    marginHorizontal: -space.m,
  },
  circleOff: { borderRadius: radius.pill, backgroundColor: '#c9ced6' },
  marketplace: { width: tpx(32), height: tpx(16) },
  shop: { ...type.strong, flex: 1 },
  state: { ...type.caption, color: colors.textSoft },
  goods: { flexDirection: 'row', gap: space.s, marginTop: space.m },
  goodsPicture: { width: tpx(90), height: tpx(90), borderRadius: radius.m, backgroundColor: colors.field },
  goodsText: { flex: 1, gap: space.xs },
  spec: { ...type.caption, color: colors.textFaint },
  goodsFigures: { alignItems: 'flex-end', gap: space.xs },
  price: { fontSize: tpx(12), lineHeight: tpx(20), fontWeight: '600' },
  priceWhole: { fontSize: tpx(16), fontWeight: '600' },
  quantity: { ...type.caption, color: colors.textFaint },
  paid: { ...type.caption, marginTop: space.m, textAlign: 'right', color: colors.textSoft },
  amount: { ...type.subtitle, color: colors.text },
  parcels: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: tpx(16),
    marginTop: space.m,
    paddingTop: space.m,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.line,
  },
  parcel: { width: tpx(80), alignItems: 'center', gap: space.xs },
  photoFrame: { width: tpx(60), height: tpx(60), borderRadius: radius.m, overflow: 'hidden' },
  photo: { width: '100%', height: '100%', backgroundColor: colors.field },
  arrival: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    fontSize: tpx(11),
    lineHeight: tpx(16),
    textAlign: 'center',
    color: colors.onAccent,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  parcelNumber: { ...type.caption, color: colors.textSoft },
})
