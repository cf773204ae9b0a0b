/*
 * Shows the published posters with the member's QR code and offers five ways to share the
 * invitation. Downloading and sharing to LINE go through `PosterSaver`, which renders a separate
 * copy of the current poster and captures it; the other three pass on the text or the link without
 * an image. The two saving actions share one busy state, which disables the share bar while either
 * runs. The bar is also disabled while the member's record is loading, and when it failed to load
 * and the link has an empty code.
 */
import { useRef, useState } from 'react'
import { Platform, ScrollView, Share, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { LoadStatus } from '@/components/LoadStatus'
import { ScreenHeader } from '@/components/ScreenHeader'
import { shareToFriend } from '@/components/share/wechatShare'
import { colors, space } from '@/components/style'
import { useBusy } from '@/components/useBusy'
import type { Loaded } from '@/components/useLoad'
import { Pager } from '@/components/visual/Pager'
import { joinUrl, lineShareHost } from '@/config/site'
import { $t } from '@/i18n/language'
import { openExternal } from '@/platform/openExternal'
import type { PageListResult } from '@/services/response'
import type { AppShare } from '@/services/mainApi/types'
import { copyText } from '@/utils/copyText'
import { showAlert, showToast } from '@/utils/messages'

import { Poster, posterSize, type PosterCode } from './Poster'
import { PosterSaver, type PosterSaverHandle } from './PosterSaver'
import { ShareBar } from './ShareBar'

export interface InvitePostersProps {
  title: string
  /** Label of the button on the right of the header. */
  rightText?: string
  onRightClick?: () => void
  posters: Pick<Loaded<PageListResult<AppShare>>, 'data' | 'loading' | 'failed' | 'error' | 'reload'>
  /** Loading state of the member's record, which contains the invitation code. */
  member: Pick<Loaded<unknown>, 'loading' | 'failed' | 'error' | 'reload'>
  /**
   * The link goes into the QR code, to WeChat and to the system's share sheet, so they lead to the
   * same page.
   */
  code: PosterCode
  box?: [width: number, height: number]
  /** Text to copy and to pass to the system's share sheet. WeChat gets `description` instead. */
  text: string
  description: string
  hidesWechat?: boolean
  savedText: string
  lineText: string
  lineButton: string
  /** Whether the share buttons stay at the bottom of the screen. */
  isPinned?: boolean
}

/**
 * Callers request this single page, so at most 20 posters are asked for, and unpublished ones
 * among them still count.
 */
export const firstPosters = { pageNo: 0, pageSize: 20 }
const isPhone = Platform.OS !== 'web'
/**
 * Compared after `Number()`, so a status of `'1'` matches as well as `1`.
 */
const published = 1

/** Posters with the member's invitation code, and buttons to share them. */
export function InvitePosters({ title, posters, member, code, isPinned, ...options }: InvitePostersProps) {
  const saver = useRef<PosterSaverHandle>(null)
  // Counts within `pictures`, not within `dataList`. If the first of three posters is unpublished,
  // index 1 means the third entry of `dataList`.
  const [index, setIndex] = useState(0)
  const [busy, run] = useBusy()
  const pictures = (posters.data?.dataList ?? [])
    .filter(({ status }) => Number(status) === published)
    .map(({ shareData }) => shareData)
  // Without the invitation code, an invitation earns the member nothing.
  const isWithoutCode = member.failed && code.link.includes('inviteCode=&')
  // If both loads failed, the posters come first: their error is shown and retried, and the
  // member's error appears once the posters have loaded.
  const failedLoad = [posters, member].find(({ failed }) => failed)
  // Only true without pictures, so a reload leaves the current posters on screen instead of adding
  // the placeholder.
  const isLoading = posters.loading && !pictures.length

  // Without pictures this passes `undefined`, and the saver then renders the code box alone. A
  // missing ref counts as not saved.
  const save = async () => Boolean(await saver.current?.save(pictures[index]))
  const download = () =>
    run(async () => {
      // Web: `save` shows its own message.
      if ((await save()) && isPhone) showToast(options.savedText)
    })
  // LINE gets no image from here. The poster goes to the album, and the alert then lets the member
  // open LINE and pick it there.
  const shareToLine = () =>
    run(async () => {
      // The saver reports a failed save, so stop without a second message and without opening
      // LINE.
      if (!(await save())) return
      // Runs when the member presses the alert's button, which is after the task given to `run`
      // has ended.
      const openChats = async () => {
        const isOpened = await openExternal(joinUrl(lineShareHost, '/R/nv/chat'))
        if (!isOpened) showToast($t('proxy.shareFailed'))
      }
      showAlert($t('common.alert.prompt'), options.lineText, [
        { text: options.lineButton, onPress: openChats },
      ])
    })
  const shareToWechat = () =>
    void shareToFriend({
      type: 'webpage',
      webpageUrl: code.link,
      title,
      description: options.description,
    })
  // Nothing awaits this promise, so a rejection has to be handled here.
  const shareElsewhere = () =>
    Share.share({ message: options.text, url: code.link, title }).catch((error) => {
      console.warn('Failed to share an invitation:', String(error))
      showToast($t('proxy.shareFailed'))
    })
  const copy = () => void copyText(options.text, 'proxy.copySuccess', 'proxy.copyFailed')

  // The keys are the method names that `ShareBar` passes to `onShare`; a new button there needs an
  // entry here.
  const share = {
    wechat: shareToWechat,
    line: shareToLine,
    copy,
    save: download,
    other: shareElsewhere,
  }
  // One element for two places: below the scroll view when pinned, otherwise at the end of its
  // content.
  const shareBar = (
    <ShareBar
      // The invitation code may still be loading.
      disabled={busy || member.loading || isWithoutCode}
      hasPosters={posters.data !== undefined}
      hidesWechat={options.hidesWechat}
      onShare={(method) => void share[method]()}
    />
  )

  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={title}
        rightText={options.rightText}
        onRightClick={options.onRightClick}
        leftWidth={tpx(44)}
        rightWidth={tpx(options.rightText ? 116 : 44)}
      />
      <ScrollView contentContainerStyle={styles.content}>
        {failedLoad || isLoading ? (
          // Reserves space for the poster, so that the share buttons below it don't move while a member taps them.
          <View style={isLoading && styles.pager}>
            <LoadStatus
              loading={posters.loading}
              error={failedLoad?.error}
              onRetry={failedLoad ? () => void failedLoad.reload() : undefined}
            />
          </View>
        ) : null}
        {pictures.length ? (
          <Pager
            items={pictures}
            renderItem={(picture) => (
              <View style={styles.page}>
                <Poster picture={picture} code={code} box={options.box} />
              </View>
            )}
            onIndexChange={setIndex}
            autoplay={5}
            loop
            dots
            style={styles.pager}
          />
        ) : null}
        {isPinned ? null : shareBar}
      </ScrollView>
      {isPinned ? shareBar : null}
      <PosterSaver ref={saver} code={code} />
    </View>
  )
}

/**
 * `screen` hides its overflow because the saver places its copy far to the left. The pager and the
 * loading placeholder share the height in `pager`, so replacing one with the other doesn't shift
 * the buttons.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: colors.page },
  content: { paddingTop: space.l },
  pager: { height: posterSize.height + tpx(28) },
  page: { alignItems: 'center' },
})
