import { StackActions, useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $emit } from '@/base/events'
import { tpx } from '@/base/scale'
import { Foot } from '@/components/Foot'
import { FormScroll } from '@/components/form/FormScroll'
import { MainButton } from '@/components/MainButton'
import { Card } from '@/components/rows/Card'
import { ScreenBar } from '@/components/ScreenBar'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { CosUpload } from '@/components/upload/CosUpload'
import { useBusy } from '@/components/useBusy'
import { useSendOnce } from '@/components/useSendOnce'
import { appType } from '@/config/site'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { FeedbackTicket } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { tellFailure } from '@/utils/failures'
import { showToast } from '@/utils/messages'

import { useFinish } from '../useFinish'

import { setFields, useFeedbackMember } from './useFeedbackMember'

/** Whether the shop has a ticket of the same words before it. */
async function isOpen({ title, introduction, picUrls, ...owner }: Partial<FeedbackTicket>): Promise<boolean> {
  const { success, data } = await mainApi.listFeedbacks({ ...owner, status: 'open', page: 1, pageSize: 20 })
  if (!success) throw new Error('The tickets did not load')
  const print = (texts: (string | undefined)[]) => JSON.stringify(texts.map((text) => text || ''))
  const wanted = print([title, introduction, picUrls])
  return Boolean(data?.data?.some((one) => print([one.title, one.introduction, one.picUrls]) === wanted))
}

/** Tells the shop of a problem or a wish. */
export default function FeedbackCreate() {
  const navigation = useNavigation()
  const { owner, mayGoOn } = useFeedbackMember()
  const [title, setTitle] = useState('')
  const [introduction, setIntroduction] = useState('')
  const [pictures, setPictures] = useState<string[]>([])
  const [uploading, setUploading] = useState(false)
  const [busy, run] = useBusy()
  const finish = useFinish()
  const sendOnce = useSendOnce()

  const askToSignIn = useEffectEvent(() => void mayGoOn())
  useEffect(() => askToSignIn(), [])

  const submit = () => {
    if (!mayGoOn()) return
    void run(async () => {
      try {
        const texts = { introduction: introduction.trim(), picUrls: pictures.join(',') }
        const ticket = { appType, title: title.trim(), ...setFields(texts), ...(await owner()) }
        const reply = await sendOnce(
          () => mainApi.createFeedback(ticket),
          () => isOpen(ticket),
        )
        if (!reply.success) return tellFailure(reply, 'feedback.createFailed')
        showToast(getTransfersTextByKey(reply.message) || $t('feedback.createSuccess'))
      } catch (error) {
        return tellFailure(error, 'common.messages.networkError')
      }
      const closed = finish(() => navigation.dispatch(StackActions.popTo('Feedback')))
      $emit('feedback-create-success')
      await closed
    })
  }

  return (
    <View style={styles.screen}>
      <ScreenBar title={$t('feedback.createFeedbackTitle')} />
      <FormScroll contentContainerStyle={styles.content}>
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
      <Foot>
        <MainButton
          text={$t('goldRecharge.submit')}
          busy={busy}
          disabled={uploading || !title.trim()}
          onPress={submit}
          style={styles.submit}
        />
      </Foot>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.l, paddingBottom: space.xxl },
  title: { height: touchTarget, borderBottomWidth: 1, borderBottomColor: colors.line },
  text: { ...type.body, height: tpx(90), paddingVertical: space.m, textAlignVertical: 'top' },
  label: { ...type.body, color: colors.textSoft, paddingTop: space.s },
  submit: { flex: 1 },
})
