/*
 * Turns typing an image code into one awaitable call. A parent calls `ask` through the ref, which
 * stores the promise's `resolve` in state, opens the dialog and loads a fresh image. Confirming or
 * cancelling settles that promise through `close`, which also hides the dialog. The answer carries
 * the typed text and the waiting time that came with the displayed image; the code itself is not
 * checked here.
 */
import { useImperativeHandle, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useRaceGuard } from '@/components/useRaceGuard'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import type { ImageCode } from '@/services/mainApi/types'

import { CenterDialog } from './CenterDialog'

export interface ImageCodeAnswer {
  code: string
  /** Seconds until the next SMS can be sent, if the back end specifies them. */
  ttl?: number
}

/**
 * Asks the member to type the code that an image shows. `tipKey` is the translation key of an explanation. Resolves to
 * `undefined` if the member cancels.
 */
export type AskImageCode = (tipKey?: string) => Promise<ImageCodeAnswer | undefined>

export interface ImageCodePromptHandle {
  ask: AskImageCode
}

/**
 * The open request. Its presence in state is what makes the dialog visible, and `resolve` is the
 * only way back to the caller waiting on `ask`.
 */
interface Question {
  tipKey?: string
  resolve: (answer?: ImageCodeAnswer) => void
}

export function ImageCodePrompt({ ref }: { ref?: Ref<ImageCodePromptHandle> }) {
  const [question, setQuestion] = useState<Question>()
  const [typed, setTyped] = useState('')
  const [shown, setShown] = useState<ImageCode>()
  const [failed, setFailed] = useState(false)
  // Each call marks a new request as the latest and returns a function that tells whether it still
  // is.
  const startRequest = useRaceGuard()

  // Loads an image both for a new question and when the member presses the picture, so two loads
  // can overlap.
  const fetchCode = async () => {
    const isLatest = startRequest()
    setFailed(false)
    // The catch turns a rejected request into an undefined `reply`, so it ends in the same failed
    // state as a reply without an image URL.
    const reply = await mainApi.getImgCode({}).catch((error) => {
      console.warn('The image code failed to load:', String(error))
    })
    // Only the code of the latest image is valid.
    if (!isLatest()) return
    // The whole reply is kept, not just the URL, because `confirm` later reads `ttl` from it.
    if (reply?.data?.imageUrl) setShown(reply.data)
    else setFailed(true)
  }

  useImperativeHandle(ref, () => ({
    ask: (tipKey) =>
      new Promise((resolve) => {
        // Text and image of an earlier question are cleared before loading, so the dialog opens
        // with an empty field and the loading text instead of an outdated picture.
        setQuestion({ tipKey, resolve })
        setTyped('')
        setShown(undefined)
        fetchCode()
      }),
  }))

  // Called without an answer on cancel, which resolves the promise to `undefined` instead of
  // rejecting it, so callers need no catch for a cancellation.
  const close = (answer?: ImageCodeAnswer) => {
    question?.resolve(answer)
    setQuestion(undefined)
  }
  const code = typed.trim()
  const confirm = () => {
    // The keyboard's done key also calls this, bypassing `canConfirm`, so the check is repeated.
    // Typing " ab12 " with a `ttl` of 60 resolves to code "ab12" and ttl 60, while spaces alone do
    // nothing.
    if (question && code) close({ code, ttl: shown?.ttl })
  }

  return (
    <CenterDialog
      visible={Boolean(question)}
      title={$t('login.imageCode')}
      canConfirm={Boolean(code)}
      onConfirm={confirm}
      onCancel={() => close()}
    >
      {question?.tipKey ? <Txt style={styles.tip}>{$t(question.tipKey)}</Txt> : null}
      <View style={styles.row}>
        <TxtInput
          autoFocus
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={confirm}
          placeholder={$t('login.pleaseInputImageCode')}
          maxLength={6}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          returnKeyType="done"
          style={[styles.field, Boolean(typed) && styles.typed]}
        />
        <Press onPress={fetchCode} style={styles.picture}>
          {shown?.imageUrl ? (
            <Picture
              source={shown.imageUrl}
              label={$t('actions.refresh')}
              fit="contain"
              style={styles.code}
            />
          ) : (
            <Txt style={styles.loading}>{$t(failed ? 'actions.retry' : 'common.loading')}</Txt>
          )}
        </Press>
      </View>
    </CenterDialog>
  )
}

/**
 * `typed` follows `field` in the input's style list, so its larger font and wider letter spacing
 * win as soon as there is text; the small font then applies only to the placeholder.
 */
const styles = StyleSheet.create({
  tip: { ...type.caption, color: colors.textFaint, textAlign: 'center' },
  row: { gap: space.s },
  // The font is small enough for the longest placeholder.
  field: {
    height: tpx(44),
    paddingHorizontal: space.s,
    fontSize: tpx(12),
    textAlign: 'center',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  typed: { fontSize: tpx(18), letterSpacing: tpx(4) },
  picture: {
    height: tpx(56),
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radius.m,
    backgroundColor: colors.accentSoft,
  },
  code: { width: '100%', height: '100%' },
  loading: { ...type.caption, color: colors.textFaint },
})
