/*
 * Shows pickup points page by page, narrowed by region, kind of point and address text. The three
 * filters are component state, and one effect reloads the list whenever any of them changes. The
 * region comes from the route at first and later from the area picker, which is opened through its
 * ref. Rows are drawn by `CourierPickupPointListItem`, which relies on the remarks having passed
 * through the translation step of `fetchData`.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Empty } from '@/components/Empty'
import { PagedList } from '@/components/lists/PagedList'
import { pageFetcher } from '@/components/lists/pageFetcher'
import { useListAsyncState } from '@/components/lists/useListAsyncState'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { getShopId } from '@/config/site'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { PickupPoint } from '@/services/mainApi/types'
import { transferKeysConfigToSetMap } from '@/services/translation'

import type { AreaEntry } from './areaTree'
import { AreaTreePicker, type AreaTreePickerHandle } from './AreaTreePicker'
import { CourierPickupPointListItem } from './CourierPickupPointListItem'
import { EqualTabs } from './EqualTabs'
import { ListSearch } from './ListSearch'
import { withoutChina } from './regionName'

/**
 * The field names double as query parameters, because the whole object is spread into the list
 * request.
 */
interface Area {
  country?: string
  province?: string
  city?: string
  district?: string
}

/**
 * Remarks go through the translation step before a page reaches the list, since each row looks up
 * its remark with `getTransfersTextByKey` while rendering.
 */
const fetchData = pageFetcher<PickupPoint>(async (query, options) =>
  transferKeysConfigToSetMap(
    { transferKeysConfig: [['data.dataList', 'remark']] },
    await mainApi.getCourierPickupPointList(query, options),
  ),
)

/**
 * Levels are taken by position. A path of two entries fills `country` and `province` and leaves
 * `city` and `district` undefined, so a broader choice also drops the narrower levels of the
 * previous one.
 */
function areaOf(path: AreaEntry[]): Area {
  const [country, province, city, district] = path.map(({ divisionName }) => divisionName)
  return { country, province, city, district }
}

/** The shop's self-pickup points and smart cabinets. */
export default function CourierPickupPointList({ route }: ScreenProps<'CourierPickupPointList'>) {
  // An empty country counts as missing.
  const routeCountry = route.params?.country || undefined
  // Remembers the last country seen in the route, to notice a change while the screen stays
  // mounted.
  const [lastRouteCountry, setLastRouteCountry] = useState(routeCountry)
  const [area, setArea] = useState<Area>({ country: routeCountry })
  // Holds the `value` of the selected tab: '1' for pickup outlets, '2' for cabinets.
  const [pickupPointMode, setPickupPointMode] = useState('1')
  // Changes on submit or clear, not on each keystroke, so typing sends no requests.
  const [detailAddress, setDetailAddress] = useState('')
  const picker = useRef<AreaTreePickerHandle>(null)
  const list = useListAsyncState<PickupPoint>({ fetchData })
  // State is adjusted during rendering, so no effect runs with the outdated area. The remembered
  // country must be updated first and unconditionally: otherwise the condition would stay true and
  // rendering would loop. A route without a country keeps the current area.
  if (routeCountry !== lastRouteCountry) {
    setLastRouteCountry(routeCountry)
    if (routeCountry) setArea({ ...area, country: routeCountry })
  }

  // As an effect event, this reads the current filters and `list` without making `list` a
  // dependency of the effect below.
  const load = useEffectEvent(() =>
    list.getList({ dealerShopId: getShopId(), ...area, pickupPointMode, detailAddress }, true),
  )
  // Runs on mount and after each filter change. Picking the same region again also reloads, as
  // `areaOf` returns a new object, while submitting the same text does not.
  useEffect(() => load(), [area, pickupPointMode, detailAddress])

  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('pickupPoint.title')} />
      <EqualTabs
        options={[
          { label: $t('text.selfPickPointer'), value: '1' },
          { label: $t('text.intelligentCabinet'), value: '2' },
        ]}
        current={pickupPointMode}
        onCurrentChange={setPickupPointMode}
      />
      <View style={styles.filters}>
        <Press onPress={() => picker.current?.open()} style={styles.area}>
          <Txt numberOfLines={1} style={styles.areaText}>
            {withoutChina(area.country) || $t('common.region')}
          </Txt>
          <Picture
            source={loadImage('arrowDown')}
            tint={colors.textFaint}
            fit="contain"
            style={styles.arrow}
          />
        </Press>
        <View style={styles.search}>
          <ListSearch placeholder={$t('actions.pressEnterToSearch')} onApply={setDetailAddress} />
        </View>
      </View>
      <PagedList
        list={list}
        keyOf={({ id, siteCode = '' }, index) => (id ? String(id) : `${siteCode}-${index}`)}
        renderRow={(outlet) => <CourierPickupPointListItem itemData={outlet} />}
        empty={<Empty iconType="addr" tipText={!list.failed && $t('text.noData')} />}
        onEndReachedThreshold={0.2}
      />
      {/* Hides the field of the picker, since only its sheet is used. */}
      <View style={styles.hidden}>
        <AreaTreePicker
          ref={picker}
          title={$t('common.messages.pleaseSelect', { text: $t('common.location') })}
          childrenKey="childrenAddress"
          keyMap={{ text: 'divisionName', value: 'divisionName' }}
          onChange={(path) => setArea(areaOf(path))}
        />
      </View>
    </View>
  )
}

/**
 * `hidden` moves the picker out of view but keeps it mounted, so the ref stays usable.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  filters: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.m,
    paddingBottom: space.s,
    backgroundColor: colors.surface,
  },
  area: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    maxWidth: tpx(110),
    minHeight: touchTarget,
  },
  areaText: { ...type.body, flexShrink: 1 },
  arrow: { width: tpx(12), height: tpx(12) },
  search: { flex: 1 },
  hidden: { position: 'absolute', left: -9999 },
})
