/*
 * Collects a title, a description and pictures and sends them as a feedback ticket for the
 * signed-in member. Submitting checks the sign-in, builds the ticket from the form state and the
 * ids that loadOwner returns, and passes it to addTicket together with the create request.
 * addTicket also gets rules for finding the same ticket among those already open. A result
 * accepted by showSubmitResult closes the form and emits 'feedback-create-success'; otherwise the
 * screen and its input stay as they are.
 */
import { useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $emit } from '@/base/events'
import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { CosUpload } from '@/components/upload/CosUpload'
import { useBusy } from '@/components/useBusy'
import { appType } from '@/config/site'
import { $t } from '@/i18n/language'
import { newEntryRules, createIdempotentSubmit } from '@/services/createIdempotentSubmit'
import { unwrapData } from '@/services/response'
import { mainApi } from '@/services/mainApi'
import type { FeedbackTicket } from '@/services/mainApi/types'
import { showError } from '@/utils/errors'
import { StackActions } from '@/utils/stackActions'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { useLeaveForm } from '../useLeaveForm'

import { withoutEmptyFields, useFeedbackMember } from './useFeedbackMember'

/**
 * Missing and empty fields count as equal, because the ticket leaves out empty ones: a title 'Hi'
 * without the other fields gives '["Hi","",""]', the same as a listed ticket whose fields are ''.
 * The JSON array keeps the borders between fields, which joined text would lose.
 */
const fingerprintOf = ({ title, introduction, picUrls }: Partial<FeedbackTicket>) =>
  JSON.stringify([title, introduction, picUrls].map((text) => text || ''))

const addTicket = createIdempotentSubmit({
  key: 'ticket',
  ...newEntryRules({
    // Title, description and pictures are taken out so they don't narrow the query. What remains
    // in owner (appType, memberCode, shopId) selects the tickets, and find then compares the
    // texts. A missing reply body counts as no tickets.
    async list({ title, introduction, picUrls, ...owner }: Partial<FeedbackTicket>, options) {
      const query = { ...owner, status: 'open', page: 1, pageSize: 20 }
      return unwrapData(await mainApi.listFeedbacks(query, options))?.data ?? []
    },
    idOf: ({ id }) => id,
    find: (added, ticket) => added.find((one) => fingerprintOf(one) === fingerprintOf(ticket)),
  }),
})

/** Form for a new feedback ticket. */
export default function FeedbackCreate() {
  const navigation = useNavigation()
  const { loadOwner, requireSignIn } = useFeedbackMember()
  const [title, setTitle] = useState('')
  const [introduction, setIntroduction] = useState('')
  const [pictures, setPictures] = useState<string[]>([])
  // Disables the submit button while CosUpload reports a running upload, so that the ticket isn't
  // built from a picture list that is still changing.
  const [uploading, setUploading] = useState(false)
  const [busy, run] = useBusy()
  const finish = useLeaveForm()

  // The effect event lets the effect keep an empty dependency list, so visitors are prompted on
  // mount and not again on each render, although requireSignIn is a new function every time.
  const checkSignIn = useEffectEvent(() => void requireSignIn())
  useEffect(() => checkSignIn(), [])

  const openTickets = () => navigation.dispatch(StackActions.popTo('Feedback'))

  const submit = () => {
    // Checked again here because a visitor can come back from the sign-in without having signed
    // in.
    if (!requireSignIn()) return
    void run(async () => {
      try {
        const texts = { introduction: introduction.trim(), picUrls: pictures.join(',') }
        // The title skips withoutEmptyFields, since the button is disabled while the trimmed title
        // is empty. loadOwner may request the member first, so it belongs inside the try.
        const ticket = { appType, title: title.trim(), ...withoutEmptyFields(texts), ...(await loadOwner()) }
        const result = await addTicket(ticket, () => mainApi.createFeedback(ticket))
        const messages = { successKey: 'feedback.createSuccess', errorKey: 'feedback.createFailed' }
        if (!showSubmitResult(result, { ...messages, openRecords: openTickets })) return
      } catch (error) {
        return showError(error, 'common.messages.networkError')
      }
      // Leaving starts before the event is emitted, but is awaited after it, so listeners needn't
      // wait for the form to close and the work given to run lasts until it has.
      const closed = finish(openTickets)
      $emit('feedback-create-success')
      await closed
    })
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('feedback.createFeedbackTitle')} />
      <FormScroll busy={busy} contentContainerStyle={styles.content}>
        <Card>
          <TxtInput
            value={title}
            onChangeText={setTitle}
            placeholder={$t('feedback.titlePlaceholder')}
            style={styles.title}
          />
          <TxtInput
            multiline
            value={introduction}
            onChangeText={setIntroduction}
            placeholder={$t('feedback.introductionPlaceholder')}
            style={styles.text}
          />
        </Card>
        <Card>
          <Txt style={styles.label}>{$t('feedback.picUrlsPlaceholder')}</Txt>
          <CosUpload selectNum={6} onImageUrlsChange={setPictures} onUploading={setUploading} />
        </Card>
      </FormScroll>
      <StickyFooter>
        <PrimaryButton
          text={$t('goldRecharge.submit')}
          busy={busy}
          disabled={uploading || !title.trim()}
          onPress={submit}
          style={styles.submit}
        />
      </StickyFooter>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xxl },
  title: { height: touchTarget, borderBottomWidth: 1, borderBottomColor: colors.line },
  text: { ...type.body, height: tpx(90), paddingVertical: space.m, textAlignVertical: 'top' },
  label: { ...type.body, color: colors.textSoft, paddingTop: space.s },
  submit: { flex: 1 },
})
