/*
 * Shows up to five parcels in a fading carousel, each with a photo, name, warehouse and weight.
 * The parcel list is loaded first, then photos and translations are fetched together and merged
 * into card items. The list is loaded again when the member changes or when `useOnListsChanged`
 * reports a change. An empty or failed load gives one placeholder card, and after a failure a
 * press on it tries again.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { formatKg } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { RequestOptions } from '@/services/operation'
import type { ApiResponse } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { PackageImage } from '@/services/mainApi/types'
import { getTransfersTextByKey, transferKeysConfigToSetMap } from '@/services/translation'
import { useAppSelector } from '@/store/hooks'
import { openNaiveOrUmp } from '@/utils/navigation'

import { CardPicture } from './CardPicture'
import { FadeCarousel } from './FadeCarousel'

export interface PackageCardItem {
  firstWaybillNo: string
  packageId?: string | number
  packageName?: string
  weight?: string | number
  warehouseName?: string
  createTime?: string
  image?: string
  images?: PackageImage[]
}

export interface PackageStateCardProps {
  autoScrollInterval?: number
  onItemPress?: (item: PackageCardItem) => void
  containerStyle?: StyleProp<ViewStyle>
}

/**
 * Marks the placeholder in `image` and is also the name of its bundled icon. `CarouselItem`
 * compares with it to choose between the icon and a photo.
 */
const none = 'packageempty'
/**
 * After a failure the same card shows the error, with the retry text in the place of the
 * warehouse.
 */
const placeholder = (failed: boolean): PackageCardItem => ({
  firstWaybillNo: none,
  packageName: $t(failed ? 'feedback.loadFailed' : 'packageList.packageStateCard.noNewPackages'),
  image: none,
  warehouseName: $t(failed ? 'actions.retry' : 'packageList.packageStateCard.waitingForStorage'),
})

async function fetchParcels(options: RequestOptions): Promise<ApiResponse<PackageCardItem[]>> {
  const reply = await mainApi.getPackageList(
    {
      keyword: '',
      warehouseCode: '',
      pageNum: 1,
      hasNextPage: true,
      descList: ['forecast_time'],
      pageSize: 5,
      packageStatusList: ['120', '130'],
    },
    // The card itself shows an error.
    { ...options, quiet: true },
  )
  // Leaves out the data, so that `openParcels` can tell a failed load from an empty list.
  if (!reply.success) return { ...reply, data: undefined }
  const parcels: Record<string, any>[] = reply.data?.list ?? []
  // Photos are requested by waybill number. If no parcel has one, the list counts as empty and
  // both follow-up requests are skipped.
  const firstWaybillNos = parcels.map(({ firstWaybillNo }) => firstWaybillNo).filter(Boolean)
  if (!firstWaybillNos.length) return { success: true, data: [] }
  // Neither request needs the other, so they run at the same time. A failed photo request is
  // caught and costs just the pictures. The translations must have arrived before the cards look
  // up their texts.
  const [photos] = await Promise.all([
    mainApi.getPackageImagePaths({ firstWaybillNos }, { quiet: true }).catch(() => undefined),
    transferKeysConfigToSetMap(
      { transferKeysConfig: [['data.list', 'warehouseName']], isSystemText: 1 },
      reply,
    ),
  ])
  const data = parcels.map(({ firstWaybillNo, packageId, warehouseName, createTime, ...parcel }) => {
    // Falls back to the translated name of the goods if the parcel has no name of its own.
    const packageName = parcel.packageName || getTransfersTextByKey(parcel.itemName)
    // The given weight goes first, otherwise the gross weight is formatted in kilograms. The unit
    // is left out here because `CarouselItem` adds it.
    const weight = parcel.weight || formatKg(parcel.grossWeight, '')
    // The reply holds the photos of all requested parcels in one list, so each parcel picks its
    // own by waybill number. The first photo becomes the picture, in its resized form if there is
    // one. Without photos `image` is undefined and the card shows a pale placeholder.
    const images = photos?.data?.filter((photo) => photo.firstWaybillNo === firstWaybillNo) ?? []
    const image = images[0]?.resizeUrl || images[0]?.url
    return { firstWaybillNo, packageId, packageName, weight, warehouseName, createTime, image, images }
  })
  return { success: true, data }
}

/** Carousel of the member's newest parcels in the warehouse. */
export function PackageStateCard({ autoScrollInterval, onItemPress, containerStyle }: PackageStateCardProps) {
  const memberId = useAppSelector((state) => state.user.id)
  const { data, loading, failed, reload } = useLoad(
    (options) => (memberId ? fetchParcels(options) : undefined),
    [memberId],
  )
  useOnListsChanged(() => void reload())

  const openParcels = (item: PackageCardItem) => {
    // While there is no data after a failure, the press loads again and neither opens a page nor
    // tells the caller. If parcels are present, it opens them even after a failure.
    if (failed && !data) return void reload()
    openNaiveOrUmp({ value: '/pages/tabBar/mall/UmpAppTabs' })
    // Runs in addition to the navigation and doesn't replace it.
    onItemPress?.(item)
  }
  return (
    <FadeCarousel
      entries={data?.length ? data : [placeholder(failed)]}
      loading={loading && !data}
      loadingText={$t('packageList.packageStateCard.loading')}
      interval={autoScrollInterval}
      style={containerStyle}
      renderEntry={(item) => <CarouselItem item={item} onPress={() => openParcels(item)} />}
    />
  )
}

function CarouselItem({ item, onPress }: { item: PackageCardItem; onPress: () => void }) {
  // The title falls back from the name to the waybill number and then to a general word. A weight
  // is shown if it is a number other than 0: "0.00" and a missing weight are both left out.
  const { image, packageName, firstWaybillNo, warehouseName, weight } = item
  return (
    <Press onPress={onPress} style={styles.card}>
      {image === none ? (
        <Picture source={loadImage(none)} fit="contain" tint="#efefef" style={styles.none} />
      ) : (
        <CardPicture source={image} />
      )}
      <Txt numberOfLines={1} style={[styles.title, image === none && styles.long]}>
        {packageName || firstWaybillNo || $t('packageList.packageStateCard.package')}
      </Txt>
      <View style={styles.facts}>
        {warehouseName ? (
          <Txt numberOfLines={1} style={styles.tag}>
            {getTransfersTextByKey(warehouseName)}
          </Txt>
        ) : null}
        {Number(weight) ? <Txt style={styles.weight}>{`${weight}kg`}</Txt> : null}
      </View>
    </Press>
  )
}

/**
 * The card has the same size as the carousel's height. The warehouse tag may shrink, so a long
 * name is truncated and leaves room for the weight.
 */
const styles = StyleSheet.create({
  card: { width: tpx(86), height: tpx(86), alignItems: 'center', overflow: 'hidden' },
  none: { width: tpx(34), height: tpx(34), margin: tpx(8) },
  title: { maxWidth: '100%', fontSize: tpx(11), lineHeight: tpx(16), color: colors.text },
  // Makes "No New Packages" fit into the card.
  long: { letterSpacing: -0.4 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: tpx(2), maxWidth: '100%' },
  tag: {
    flexShrink: 1,
    paddingHorizontal: tpx(3),
    borderRadius: radius.s,
    fontSize: tpx(11),
    lineHeight: tpx(15),
    color: colors.accent,
    backgroundColor: colors.accentSoft,
  },
  weight: { fontSize: tpx(11), lineHeight: tpx(15), color: colors.textSoft },
})
