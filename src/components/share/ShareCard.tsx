/*
 * Shows a popup sheet with a row of sharing channels and a grid of shortcuts below it. On each
 * render, the card pairs the fixed list of channels with a table of handlers built from the props,
 * the platform and the site configuration, and a channel without a handler gets no button. The
 * parent opens and closes the sheet through the ref. The handlers report problems by alert or
 * console warning, and the LINE and WeChat ones can also close the sheet.
 */
import { useImperativeHandle, useRef, type ReactElement, type Ref } from 'react'
import { Platform, ScrollView, Share, StyleSheet, View } from 'react-native'

import type { RouteName } from '@/base/pagePaths'
import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { lineShareHost, siteConfigs } from '@/config/site'
import { $t } from '@/i18n/language'
import { copy } from '@/platform/clipboard'
import { openExternal } from '@/platform/openExternal'
import { showAlert } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import type { PopupHandle } from '../overlays/popupHandle'
import { SimplePopupModal } from '../overlays/SimplePopupModal'
import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, space, type } from '../style'
import { Txt } from '../Txt'
import { isWechatInstalled, shareToFriend } from './wechatShare'

/**
 * One button in the grid below the channels. The card does not close itself after `onPress` of a
 * passed action, so an action that should close it has to call `close` on the ref.
 */
export interface ShareQuickAction {
  /**
   * Serves as the React key, so it has to be unique within the list.
   */
  id: string
  title: string
  /** Name of an image, or a view. */
  icon: string | ReactElement
  /**
   * Shown only above 0, and capped in the display: 5 shows "5", 120 shows "99+", and 0 shows no
   * badge.
   */
  badge?: number
  onPress: () => void
}

export interface ShareCardProps {
  ref?: Ref<PopupHandle>
  title?: string
  url?: string
  message?: string
  /** Hides the buttons that share the link, so that only the quick actions are shown. */
  hideShare?: boolean
  /**
   * Replaces the built-in shortcuts instead of adding to them. An empty list brings the built-in
   * ones back, and also leaves out the divider above the grid.
   */
  actionItems?: ShareQuickAction[]
  /**
   * Takes the place of the built-in WeChat sharing, including its check for the app. It has no
   * effect where the site configuration disables WeChat sharing.
   */
  onShareToWeChat?: () => void
  /** Saves the poster. The button for this is only shown if the function is set. */
  onSaveImage?: () => void
  /**
   * Takes the place of the system's share dialog. If it is set, the button also appears in
   * browsers without such a dialog.
   */
  onMoreShare?: () => void
}

/**
 * The icon name doubles as the id of the action and so as its React key: two entries must not use
 * the same icon.
 */
const quickLinks: [icon: string, key: string, route: RouteName][] = [
  ['message', 'goods.message', 'ClientPage'],
  ['siteindex', 'goods.backToHome', 'Home'],
  ['tbCart', 'goods.cart', 'CartList'],
  ['orderIcon', 'goods.myOrders', 'OrderDetailTbGlobalList'],
  ['footprint', 'goods.myFootprints', 'FootPrint'],
  ['comment', 'goods.feedback', 'Feedback'],
]

/**
 * The order here is the order on the screen. `as const` keeps the ids as literal types, so that
 * `share[id]` is checked against the table of handlers: a new channel needs an entry there too.
 * `size` is the icon's size within the circle, before scaling.
 */
const channels = [
  { id: 'copy', label: 'goods.copyLink', icon: 'source', color: '#ff8922', size: 20, tint: '#fff' },
  { id: 'save', label: 'goods.savePoster', icon: 'download', color: '#feb72d', size: 16, tint: '#fff' },
  { id: 'line', label: 'line', icon: 'line', color: '#00c201', size: 32, tint: '#fff' },
  { id: 'wechat', label: 'goods.wechat', icon: 'wechat', color: '#15cd2b', size: 36, tint: '#fff' },
  { id: 'more', label: 'goods.more', icon: 'more', color: '#fff', size: 20, tint: '#000' },
] as const

/** Some browsers have no share dialog, or none within a frame. */
const canShareElsewhere = Platform.OS !== 'web' || navigator.canShare?.({ title: 'Goods' })

const showTip = (key: string) => showAlert($t('common.tip'), $t(key))

/** Sheet that shares a link, and has buttons for other screens. */
export function ShareCard({
  ref,
  title = '',
  url = '',
  message = '',
  hideShare = false,
  actionItems = [],
  onShareToWeChat,
  onSaveImage,
  onMoreShare,
}: ShareCardProps) {
  const sheet = useRef<PopupHandle>(null)
  const close = () => sheet.current?.close()
  // The empty dependency list is enough, because both functions read `sheet.current` when they are
  // called and not when the handle is created.
  useImperativeHandle(
    ref,
    () => ({ open: () => sheet.current?.open(), close: () => sheet.current?.close() }),
    [],
  )

  const copyLink = () =>
    copy(url).then(
      () => showTip('goods.linkCopied'),
      () => showTip('goods.copyFailed'),
    )

  // Joins the parts that are not empty by spaces: title "A b", no message and url "x?y=1" become
  // "A b x?y=1". The encoding keeps characters such as "?" and "&" in the link from being read as
  // part of the LINE address. If all three are empty, nothing is opened and the failure tip
  // appears.
  const shareToLine = async () => {
    const text = [title, message, url].filter(Boolean).join(' ')
    const isOpened = text && (await openExternal(`${lineShareHost}/R/share?text=${encodeURIComponent(text)}`))
    if (isOpened) close()
    else showTip('goods.shareFailed')
  }

  const shareToWechat = async () => {
    try {
      // Checked before the content, so a device without WeChat gets the hint to install it even if
      // there is nothing to share.
      if (!(await isWechatInstalled())) return showTip('messages.wechatNotInstalled')
      if (!url && !message && !title) return showTip('goods.shareFailed')
      // A link is sent as a web page with the message as its description. Without a link, the
      // message is sent as plain text, or the title if there is no message.
      await shareToFriend(
        url
          ? { type: 'webpage', webpageUrl: url, title, description: message }
          : { type: 'text', text: message || title },
      )
      close()
    } catch {
      showTip('goods.shareFailed')
    }
  }

  const shareElsewhere = () => {
    const text = message || title
    // Android: the system's share dialog ignores `url`.
    const sharedText = Platform.OS === 'android' ? [text, url].filter(Boolean).join(' ') : text
    // A rejection is only logged, without an alert. In browsers, the promise is also rejected when
    // the person dismisses the dialog, which is no error to report.
    Share.share({ message: sharedText, url, title }).catch((error) =>
      console.warn($t('goods.shareFailed'), String(error)),
    )
  }

  // An undefined entry hides the button of that channel. The site's switch for WeChat comes before
  // the caller's own handler, while for "more" the caller's handler comes before the check of the
  // platform.
  const share = {
    copy: copyLink,
    save: onSaveImage,
    line: shareToLine,
    wechat: siteConfigs.isDisabledWechatShare ? undefined : (onShareToWeChat ?? shareToWechat),
    more: onMoreShare ?? (canShareElsewhere ? shareElsewhere : undefined),
  }
  const shownChannels = channels.filter(({ id }) => share[id])

  const actions: ShareQuickAction[] = actionItems.length
    ? actionItems
    : quickLinks.map(([id, key, route]) => ({
        id,
        title: $t(key),
        icon: id,
        // Navigates first and then closes the sheet, which would otherwise stay open.
        onPress: () => {
          navigationService.navigate(route, {}, { pop: true })
          close()
        },
      }))

  return (
    <SimplePopupModal
      ref={sheet}
      height={tpx(400)}
      backgroundColor="rgba(248, 248, 248, 0.95)"
      borderRadius={tpx(20)}
      label={$t('goods.shareTo')}
    >
      {hideShare ? null : (
        <>
          <Txt role="heading" style={styles.heading}>
            {$t('goods.shareTo')}
          </Txt>
          <View style={styles.channels}>
            {shownChannels.map(({ id, label, icon, color, size, tint }) => (
              <Press key={id} onPress={share[id]} style={[styles.item, styles.channel]}>
                <View style={[styles.circle, { backgroundColor: color }]}>
                  <Picture
                    source={loadImage(icon)}
                    tint={tint}
                    style={{ width: tpx(size), height: tpx(size) }}
                  />
                </View>
                <Txt style={styles.label}>{$t(label)}</Txt>
              </Press>
            ))}
          </View>
          {actionItems.length ? <View style={styles.divider} /> : null}
        </>
      )}
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.actions}>
        {actions.map((action) => (
          <Press key={action.id} onPress={action.onPress} style={[styles.item, styles.action]}>
            <View style={styles.circle}>
              {typeof action.icon === 'string' ? (
                <Picture source={loadImage(action.icon)} tint="#000" style={styles.icon} />
              ) : (
                action.icon
              )}
              {action.badge && action.badge > 0 ? (
                <View style={styles.badge}>
                  <Txt style={styles.badgeText}>{action.badge > 99 ? '99+' : action.badge}</Txt>
                </View>
              ) : null}
            </View>
            <Txt style={styles.label}>{action.title}</Txt>
          </Press>
        ))}
      </ScrollView>
      <Press onPress={close} style={styles.cancel}>
        <Txt style={type.button}>{$t('actions.cancel')}</Txt>
      </Press>
    </SimplePopupModal>
  )
}

/**
 * The badge has a minimum width equal to its line height, so that a single digit sits in a round
 * shape, while "99+" widens it to a pill.
 */
const styles = StyleSheet.create({
  heading: { ...type.body, color: colors.textSoft, marginBottom: space.m },
  channels: { flexDirection: 'row' },
  item: { alignItems: 'center', gap: space.xs },
  channel: { flex: 1 },
  // Native: a row of five exact fifths may wrap, because widths are rounded.
  action: { width: '19.9%', marginBottom: space.l },
  circle: {
    width: tpx(44),
    height: tpx(44),
    borderRadius: tpx(22),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#fff',
  },
  icon: { width: tpx(20), height: tpx(20) },
  label: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
  divider: { height: 1, marginTop: space.l, backgroundColor: colors.line },
  actions: { flexDirection: 'row', flexWrap: 'wrap', paddingTop: space.xl },
  badge: {
    position: 'absolute',
    top: -2,
    right: -4,
    minWidth: tpx(16),
    paddingHorizontal: tpx(4),
    borderRadius: radius.pill,
    backgroundColor: colors.danger,
  },
  badgeText: { fontSize: tpx(11), lineHeight: tpx(16), color: '#fff', textAlign: 'center' },
  cancel: {
    height: tpx(44),
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#fff',
  },
})
