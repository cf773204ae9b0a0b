/*
 * Shows two cards, one for parcels and one for past notices, above the contact channels of the
 * shop. The parcel count is loaded for the current member and reloaded when `useOnListsChanged`
 * fires, while the channels come from the shop's settings in the store. `CustomerService` turns
 * these settings into a list of channels, an embedded web page or an empty state. `Badge` serves
 * both halves of the screen and decides by itself whether there is a number to show.
 */
import { FlatList, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { tpx, transSafeBottomHeight } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { BottomInset } from '@/components/BottomInset'
import { Empty } from '@/components/Empty'
import { KeyboardAvoider } from '@/components/form/KeyboardAvoider'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useLoad } from '@/components/useLoad'
import { useOnListsChanged } from '@/components/useOnListsChanged'
import { AppWebView } from '@/components/webview/AppWebView'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { PackageStatsGroup } from '@/services/mainApi/types'
import { useAppSelector, useShopSettings } from '@/store/hooks'
import { urlToPage } from '@/utils/linkAction'
import { navigationService } from '@/utils/navigationService'

/** Returns the number of parcels in the warehouse without a shipping order. */
const unshippedCount = (stats: PackageStatsGroup[] | undefined) =>
  Array.isArray(stats)
    ? Number(stats.findLast(({ statsGroupCode }) => statsGroupCode === 'TOBE_ORDERED')?.packageQty ?? 0)
    : 0

/** Links to parcels and notices, and the shop's customer service. */
export default function ClientPage() {
  const memberId = useAppSelector((state) => state.user.id)
  // Without a member id, the loader returns undefined and sends no request. The id is also the
  // dependency, so that the count follows a change of member.
  const stats = useLoad(
    (options) => (memberId ? mainApi.getPackageListStats({}, { ...options, quiet: true }) : undefined),
    [memberId],
  )
  // Only the parcel count is loaded again. The channels below come from the store and don't depend
  // on this request.
  useOnListsChanged(() => void stats.reload())
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('goods.message')} />
      <View style={styles.cards}>
        <TopicCard
          title="交易物流"
          text="送达中转库"
          icon="truckFilled"
          color="#f06b4b"
          background="#fdf0ea"
          textColor={colors.text}
          count={unshippedCount(stats.data)}
          onPress={() => navigationService.navigate('PackageManage')}
        />
        <TopicCard
          title="历史消息"
          text="点击查看"
          icon="notice"
          color="#2493d9"
          background="#e3f4fe"
          textColor="#5e778c"
          onPress={() => navigationService.navigate('NoticesList')}
        />
      </View>
      <CustomerService />
    </View>
  )
}

/**
 * `color` tints the icon, the title and the arrow, and `textColor` applies to the line below the
 * title. A card without `count` gets no badge.
 */
interface TopicCardProps {
  title: string
  text: string
  icon: string
  color: string
  background: string
  textColor: string
  count?: number
  onPress: () => void
}

/**
 * The badge sits in an absolutely positioned corner of the icon box, so a wide "99+" doesn't shift
 * the icon or the texts.
 */
const TopicCard = ({ title, text, icon, color, background, textColor, count, onPress }: TopicCardProps) => (
  <Press onPress={onPress} style={[styles.topic, { backgroundColor: background }]}>
    <View style={styles.iconBox}>
      <Picture source={loadImage(icon)} fit="contain" tint={color} style={styles.icon} />
      <View style={styles.corner}>
        <Badge count={count} />
      </View>
    </View>
    <View style={styles.texts}>
      <View style={styles.topicHead}>
        <Txt style={[type.strong, { color }]}>{title}</Txt>
        <Chevron color={color} />
      </View>
      <Txt numberOfLines={1} style={[type.caption, { color: textColor }]}>
        {text}
      </Txt>
    </View>
  </Press>
)

/**
 * Callers can pass a count unchecked, as text or as a number. For example, "5" shows 5, 99 shows
 * 99, 100 shows "99+", and undefined or 0 shows nothing.
 */
function Badge({ count }: { count?: number | string }) {
  // `Number(undefined)` is NaN, which `|| 0` turns into 0, so that the next line also covers
  // missing and unreadable counts.
  const unread = Number(count) || 0
  if (!unread) return null
  return (
    <View style={styles.badge}>
      <Txt style={styles.badgeText}>{unread > 99 ? '99+' : unread}</Txt>
    </View>
  )
}

/** A contact channel from the shop's settings. */
interface ServiceRow {
  /**
   * Key of the row in the list. If it is missing, the position among the shown rows is used.
   */
  id?: number | string
  /**
   * Names the channel and is the key of its translation. Rows without it are left out.
   */
  type?: string
  icon?: string
  /**
   * A row without it is still shown, but can't be pressed.
   */
  url?: string
  time?: string
  unread?: number
}

/**
 * Rows of channels take precedence over `clientConfigUrl`: the web page appears only if the
 * settings contain no rows. The checks for missing settings come after the one for rows, because
 * `rows` is then simply empty.
 */
function CustomerService() {
  const settings = useShopSettings()
  const { bottom } = useSafeAreaInsets()
  const rows: ServiceRow[] = settings?.clientConfigs ?? []
  if (rows.length) {
    return (
      <FlatList
        data={rows.filter((row) => row?.type)}
        keyExtractor={(row, index) => String(row.id ?? index)}
        renderItem={({ item }) => <ChannelRow row={item} />}
        ItemSeparatorComponent={Line}
        contentContainerStyle={{ paddingBottom: transSafeBottomHeight(bottom, tpx(16)) }}
      />
    )
  }
  // Without settings it isn't known whether the shop offers a contact, so nothing is drawn instead
  // of the empty state.
  if (!settings) return null
  if (!settings.clientConfigUrl) return <Empty />
  return (
    <>
      <KeyboardAvoider>
        <AppWebView
          url={settings.clientConfigUrl}
          style={styles.page}
          nativeProps={{
            javaScriptEnabled: true,
            domStorageEnabled: true,
            scalesPageToFit: false,
            allowsInlineMediaPlayback: true,
            mediaPlaybackRequiresUserAction: false,
          }}
        />
      </KeyboardAvoider>
      <BottomInset />
    </>
  )
}

const Line = () => <View style={styles.line} />

/**
 * Returns the name of a contact channel. Defaults to the name in the shop's settings, which may have no translation.
 */
const channelName = (channel: string) => $t(`text.${channel}`, { defaultValue: channel })

/**
 * `row.type!` holds because `CustomerService` filters out rows without a type. The icon falls back
 * with `||`, so an empty string leads to the placeholder as well.
 */
const ChannelRow = ({ row }: { row: ServiceRow }) => (
  <Press
    disabled={!row.url}
    onPress={() => urlToPage({ type: 'linkOpen', value: row.url ?? '' })}
    style={styles.channel}
  >
    <Picture source={row.icon || loadImage('imgPlaceholder')} style={styles.picture} />
    <View style={styles.texts}>
      <Txt numberOfLines={1} style={type.strong}>
        {channelName(row.type!)}
      </Txt>
      <Txt numberOfLines={1} style={styles.soft}>
        {$t('text.clickToView')}
      </Txt>
    </View>
    <View style={styles.end}>
      {row.time ? <Txt style={styles.soft}>{row.time}</Txt> : null}
      <Badge count={row.unread} />
    </View>
  </Press>
)

/**
 * Used for the picture and for the separator's left margin. The margin adds `space.m` twice, for
 * the padding of the row and the gap after the picture, so that the line starts where the texts
 * start.
 */
const pictureSize = tpx(44)

/**
 * The badge's minimum width equals its height: a single digit sits in a circle, and longer text
 * stretches it to a pill.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  cards: { flexDirection: 'row', gap: space.m, padding: space.m },
  topic: {
    flex: 1,
    minWidth: tpx(100),
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
    borderRadius: radius.l,
  },
  iconBox: {
    width: tpx(40),
    height: tpx(40),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.surface,
  },
  icon: { width: tpx(22), height: tpx(22) },
  corner: { position: 'absolute', top: -tpx(7), right: -tpx(5) },
  badge: {
    minWidth: tpx(18),
    height: tpx(18),
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: tpx(5),
    borderRadius: radius.pill,
    backgroundColor: colors.accent,
  },
  badgeText: { fontSize: tpx(11), lineHeight: tpx(14), color: colors.onAccent },
  texts: { flex: 1, minWidth: 0, gap: tpx(2) },
  topicHead: { flexDirection: 'row', alignItems: 'center', gap: tpx(2) },
  page: { marginHorizontal: space.m, marginBottom: space.m },
  line: { height: 1, marginLeft: pictureSize + 2 * space.m, backgroundColor: colors.line },
  channel: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m },
  picture: { width: pictureSize, height: pictureSize, borderRadius: radius.m },
  soft: { ...type.caption, color: colors.textFaint },
  end: { alignItems: 'flex-end', gap: space.xs },
})
