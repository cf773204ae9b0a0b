/*
 * Shows one feedback ticket in a sheet, with its description, pictures and messages, and lets the
 * member reply. TicketSheet owns the unsent text and the sending state and passes them to Thread,
 * which loads the messages for the ticket's id and renders them as bubbles. Sending goes through
 * addMessage; a successful result clears the input, and the thread is reloaded so that the message
 * appears from the service's data, not from a local copy.
 */
import { useRef, useState, type Ref } from 'react'
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native'

import { localTime } from '@/base/localTime'
import { tpx } from '@/base/scale'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { navigateToPreviewImages } from '@/components/preview/previewImages'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import type { FeedbackMessage, FeedbackTicket } from '@/services/mainApi/types'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { addMessage, loadThread } from './thread'
import { useFeedbackMember } from './useFeedbackMember'

interface TicketSheetProps {
  ref: Ref<PopupHandle>
  ticket?: FeedbackTicket
}

/** A ticket with its messages. Keeps an unsent message when the sheet closes. */
export function TicketSheet({ ref, ticket }: TicketSheetProps) {
  // Text and sending state live here and not in Thread, because the key on Thread remounts it when
  // the ticket changes, which would reset any state it held.
  const [text, setText] = useState('')
  const [sending, run] = useBusy()
  return (
    <TitledSheet ref={ref} title={ticket?.title || `#${ticket?.id}`} height={tpx(580)} showCloseButton>
      {ticket ? <Thread key={ticket.id} {...{ ticket, text, setText, sending, run }} /> : null}
    </TitledSheet>
  )
}

interface ThreadProps {
  ticket: FeedbackTicket
  text: string
  /**
   * Accepts an updater function as well as a string, which send needs to compare the newest text
   * with the one it sent.
   */
  setText: (next: string | ((current: string) => string)) => void
  sending: boolean
  run: (work: () => Promise<unknown>) => Promise<void>
}

function Thread({ ticket, text, setText, sending, run }: ThreadProps) {
  const { memberCode, requireSignIn } = useFeedbackMember()
  // Loads again when the ticket id changes. The same handle provides the reload after sending and
  // the retry in LoadStatus.
  const thread = useLoad((options) => loadThread(ticket.id, options), [ticket.id])
  const messages = thread.data ?? []
  const view = useRef<ScrollViewInstance>(null)

  const send = () => {
    // Must be trimmed, because the lookup in addMessage compares the trimmed text of listed
    // messages with this value: ' hi ' is sent as 'hi' and found as 'hi'.
    const message = text.trim()
    // The keyboard's send key calls this function too and isn't covered by the button's disabled
    // state, so empty text has to be stopped here. The sign-in is checked first, so a visitor is
    // prompted even with an empty input.
    if (!requireSignIn() || !message) return
    void run(async () => {
      const result = await addMessage({ feedbackId: ticket.id, senderId: memberCode, message })
      if (showSubmitResult(result, { errorKey: 'feedback.sendFailed' })) {
        // Here text is the value from when send was called, while current is what the input holds
        // now. If 'Hi' was sent and the member has since typed 'Hi again', the two differ and the
        // new text is kept.
        setText((current) => (current === text ? '' : current))
      }
      // An earlier message may have arrived after all: show it before the member sends more.
      if (result.outcome === 'added' || result.outcome === 'earlier') await thread.reloadChanged()
    })
  }

  // Each change of the content size scrolls to the end, so the newest message is in view after a
  // load or a reply. Messages that aren't outdated need no status below them. Otherwise LoadStatus
  // covers loading and failure, and the empty text is left for a load that ended without either.
  return (
    <>
      <ScrollView
        ref={view}
        style={styles.scroll}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        onContentSizeChange={() => view.current?.scrollToEnd({ animated: false })}
      >
        {ticket.introduction ? <Txt style={type.body}>{ticket.introduction}</Txt> : null}
        <TicketPictures picUrls={ticket.picUrls} />
        <Txt role="heading" style={styles.heading}>
          {$t('feedback.chatTitle')}
        </Txt>
        {messages.map((message) => (
          <Bubble key={String(message.id)} message={message} />
        ))}
        {messages.length > 0 && !thread.isOutdated ? null : thread.loading || thread.failed ? (
          <LoadStatus loading={thread.loading} error={thread.error} onRetry={thread.reload} />
        ) : (
          <Txt style={styles.none}>{$t('feedback.noMessages')}</Txt>
        )}
      </ScrollView>
      <View style={styles.foot}>
        <TxtInput
          value={text}
          onChangeText={setText}
          placeholder={$t('feedback.msgInputPlaceholder')}
          onSubmitEditing={send}
          submitBehavior="submit"
          returnKeyType="send"
          style={styles.input}
        />
        <PrimaryButton
          text={$t('actions.send')}
          busy={sending}
          disabled={!text.trim()}
          onPress={send}
          style={styles.send}
        />
      </View>
    </>
  )
}

function TicketPictures({ picUrls = '' }: { picUrls?: string }) {
  // The addresses come as one comma-separated string. The parameter's default covers undefined and
  // ?? covers null. Splitting '' gives [''], so the filter is what makes an empty string count as
  // no pictures; 'a.jpg,,b.jpg' gives two.
  const pictures = (picUrls ?? '').split(',').filter(Boolean)
  if (!pictures.length) return null
  // The index refers to the filtered list, so the preview must get that same array to open at the
  // pressed picture. The index in the key keeps two equal addresses apart.
  return (
    <View style={styles.pictures}>
      {pictures.map((address, index) => (
        <Press
          key={`${index}-${address}`}
          label={`${$t('feedback.picUrlsPlaceholder')} ${index + 1}`}
          onPress={() => navigateToPreviewImages(pictures, index)}
        >
          <Picture source={address} style={styles.picture} />
        </Press>
      ))}
    </View>
  )
}

function Bubble({ message }: { message: FeedbackMessage }) {
  // 'user' is the sender type that addMessage writes. Messages with any other type are shown on
  // the left as replies.
  const isOwn = message.senderType === 'user'
  // Order matters: own comes after bubble so that its alignment and background replace the
  // defaults.
  return (
    <View style={[styles.bubble, isOwn && styles.own]}>
      <Txt selectable style={type.body}>
        {message.message}
      </Txt>
      {message.attachments ? <Txt style={type.caption}>{message.attachments}</Txt> : null}
      <Txt style={styles.time}>{localTime(message.createdAt)}</Txt>
    </View>
  )
}

const styles = StyleSheet.create({
  scroll: { flex: 1 },
  content: { gap: space.m, paddingHorizontal: space.l, paddingBottom: space.l },
  heading: { ...type.subtitle, marginTop: space.s },
  none: { ...type.body, color: colors.textFaint, textAlign: 'center', paddingVertical: space.xl },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  picture: { width: tpx(36), height: tpx(36), borderRadius: radius.s },
  bubble: {
    alignSelf: 'flex-start',
    maxWidth: '80%',
    gap: space.xs,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.l,
    backgroundColor: colors.field,
  },
  own: { alignSelf: 'flex-end', backgroundColor: colors.accentSoft },
  time: { ...type.caption, color: colors.textFaint },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingTop: space.m,
    paddingHorizontal: space.l,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  input: {
    flex: 1,
    minWidth: 0,
    height: touchTarget,
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.field,
  },
  send: { minWidth: tpx(84), minHeight: touchTarget, paddingVertical: space.s },
})
