/*
 * Shows a single parcel with its facts, its storage photos and a footer of actions. The outer
 * component turns the route parameters into text and keys the content by them; the inner one loads
 * parcel and photos through useParcel. The two have separate load states, so a failure of the
 * photos shows inside their card and leaves the facts readable. An action that fails asks for a
 * reload of the parcel.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { CopyButton } from '@/components/CopyButton'
import { PullRefresh } from '@/components/lists/PullRefresh'
import { LoadStatus } from '@/components/LoadStatus'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { navigateToPreviewImages } from '@/components/preview/previewImages'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { Spinner } from '@/components/Spinner'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import type { Loaded } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import type { PackageImage } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'

import { routeText } from '../routeText'
import { ParcelActions } from './ParcelActions'
import { parcelFacts, type ParcelFact } from './parcelFacts'
import { useParcel } from './useParcel'

export default function ParcelDetail({ route }: ScreenProps<'ParcelDetail'>) {
  // Both parameters go through routeText, so the key and the hook below work with plain strings.
  const id = routeText(route.params?.id)
  const memberPackageNo = routeText(route.params?.memberPackageNo)
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('parcelDetail.title')} />
      {/* The key remounts the content for another parcel, so that nothing of the former one is shown. */}
      <Parcel key={`${id} ${memberPackageNo}`} id={id} memberPackageNo={memberPackageNo} />
    </View>
  )
}

function Parcel({ id, memberPackageNo }: { id: string; memberPackageNo: string }) {
  const { parcel: loadedParcel, photos, reload } = useParcel(id, memberPackageNo)
  const { loading, failed, error, reloadChanged } = loadedParcel
  // An outdated parcel is treated as absent. Facts, photos and actions disappear together until
  // the new data is there, so no action can start from an old state.
  const parcel = loadedParcel.isOutdated ? undefined : loadedParcel.data
  // Each fact uses its label as the React key, so parcelFacts must not return the same label twice
  // for a parcel. Retry is passed on only after a failed load.
  return (
    <>
      <ScrollView
        style={styles.screen}
        contentContainerStyle={styles.content}
        refreshControl={<PullRefresh onRefresh={reload} />}
      >
        {parcel ? (
          <>
            <Card>
              {parcelFacts(parcel).map((fact) => (
                <Fact key={fact.label} {...fact} />
              ))}
            </Card>
            <Card style={styles.photoCard}>
              <Txt role="heading" style={type.subtitle}>
                {$t('parcelDetail.storageImages')}
              </Txt>
              <Photos photos={photos} />
            </Card>
          </>
        ) : (
          <LoadStatus loading={loading} error={error} onRetry={failed ? reload : undefined} />
        )}
      </ScrollView>
      {parcel ? (
        <ParcelActions parcel={parcel} id={id} memberPackageNo={memberPackageNo} onError={reloadChanged} />
      ) : null}
    </>
  )
}

function Fact({ label, value, canBeCopied }: ParcelFact) {
  // The copy button takes the value as it came, while the text beside it shows the translation. An
  // empty value shows a dash and gets no button, even if the fact can be copied.
  return (
    <LabelRow
      label={label}
      after={
        canBeCopied && value ? (
          <CopyButton text={value} of={label} doneKey="parcelDetail.copySuccess" />
        ) : null
      }
    >
      <Txt selectable style={styles.value}>
        {getTransfersTextByKey(value) || '-'}
      </Txt>
    </LabelRow>
  )
}

function Photos({ photos: { data, loading, error, reload } }: { photos: Loaded<PackageImage[]> }) {
  // Anything other than an array counts as no photos, so that the calls to map below cannot fail.
  const photos = Array.isArray(data) ? data : []
  // Spinner and error appear only as long as there is no data. Photos from an earlier load
  // therefore stay visible during a reload, and also if that reload fails.
  if (loading && !data) return <Spinner style={styles.photosWait} />
  if (error && !data) return <LoadStatus error={error} onRetry={reload} />
  // Comes after the checks above, so a running or failed first load is not mistaken for a parcel
  // without photos.
  if (!photos.length) return <Txt style={styles.noPhotos}>{$t('parcelDetail.noImages')}</Txt>
  // The preview gets the full pictures in the same order as the thumbnails, so the index of the
  // tapped one fits both lists.
  const open = (index: number) =>
    navigateToPreviewImages(
      photos.map(({ url }) => url),
      index,
    )
  // A photo without a thumbnail shows the full picture instead, and one without an id is keyed by
  // its position. Labels count from 1, so index 0 is announced as picture 1.
  return (
    <View style={styles.photos}>
      {photos.map(({ id, url, thumbnailUrl }, index) => (
        <Press
          key={id ?? index}
          label={`${$t('parcelDetail.storageImages')} ${index + 1}`}
          onPress={() => open(index)}
        >
          <Picture source={{ uri: thumbnailUrl || url }} style={styles.photo} />
        </Press>
      ))}
    </View>
  )
}

/**
 * Photos have a fixed size and a background colour, so the grid keeps its shape while they load.
 * The spinner aligns to the start, where the first photo will be.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xl },
  value: { ...type.body, flexShrink: 1, minWidth: 0, textAlign: 'right' },
  photoCard: { gap: space.m, paddingVertical: space.l },
  photosWait: { alignSelf: 'flex-start' },
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  photo: { width: tpx(96), height: tpx(96), borderRadius: radius.m, backgroundColor: colors.field },
  noPhotos: { ...type.body, color: colors.textFaint },
})
