/*
 * Shows a captcha picture with a field for its code, and passes the typed code to `sendCode`,
 * which the owner supplies. The owner also holds the busy state and the cooldown, while the typed
 * text and the picture belong to this component. If no SMS results, a message is shown and a new
 * picture is loaded for the next attempt.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import type { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'

interface ImageCodeStepProps {
  busy: boolean
  /**
   * The second element of what `useBusy` returns. It should come from the same call as `busy`, so
   * that the button reflects the request started here.
   */
  run: ReturnType<typeof useBusy>[1]
  /** Whether an SMS was sent recently, so that the member has to wait before requesting another. */
  hasCooldown: boolean
  codeLabel: string
  /**
   * `isCorrect` tells whether the captcha was solved, `isSent` whether an SMS went out. A missing
   * `isSent` counts as not sent.
   */
  sendCode: (code: string) => Promise<{ isCorrect: boolean; isSent?: boolean }>
}

/** Captcha that the member solves to receive a code by SMS. */
export function ImageCodeStep({ busy, run, hasCooldown, codeLabel, sendCode }: ImageCodeStepProps) {
  const [code, setCode] = useState('')
  // The first picture loads when the step appears. Pressing the picture, or the text shown in its
  // place, loads another.
  const captcha = useLoad(() => mainApi.getImgCode({}))
  const picture = captcha.data?.imageUrl

  // Doesn't check its own preconditions: both the keyboard's submit handler and the button make
  // sure that a code is typed and no cooldown is running. A new caller has to do the same.
  const send = () =>
    run(async () => {
      // Errors are caught inside the task, so `run` doesn't see them. The code and the picture
      // stay as they are after such an error.
      try {
        const { isCorrect, isSent } = await sendCode(code)
        // Success leaves the captcha alone and shows nothing; what follows is up to the owner of
        // `sendCode`.
        if (isSent) return
        // A solved captcha without an SMS means that the member has to wait: `{ isCorrect: true }`
        // empties the field and shows the waiting message, while `{ isCorrect: false }` shows that
        // the code was wrong.
        if (isCorrect) setCode('')
        showToast($t(isCorrect ? 'login.waitAMomentToSendMsgCode' : 'login.imageCodeValidFail'))
        void captcha.reload()
      } catch (error) {
        showError(error, 'common.operationFailed')
      }
    })

  return (
    <>
      <Txt style={styles.tip}>{$t('wallets.pleaseInputCorrectImageCodeToGetSmsCode')}</Txt>
      <Txt style={type.strong}>{$t('login.imageCode')}</Txt>
      <View style={styles.row}>
        <TxtInput
          value={code}
          onChangeText={setCode}
          onSubmitEditing={() => code && !hasCooldown && void send()}
          maxLength={6}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="off"
          placeholder={$t('login.pleaseInputImageCode')}
          style={styles.field}
        />
        <Press onPress={() => void captcha.reload()} style={styles.picture}>
          {picture ? (
            <Picture source={picture} label={$t('actions.refresh')} fit="contain" style={styles.code} />
          ) : (
            <Txt style={styles.tip}>{$t(captcha.failed ? 'actions.retry' : 'common.loading')}</Txt>
          )}
        </Press>
      </View>
      <PrimaryButton
        text={codeLabel}
        busy={busy}
        disabled={!code || hasCooldown}
        onPress={() => void send()}
        style={styles.send}
      />
    </>
  )
}

/**
 * The picture's box has a fixed size, so the row doesn't move when the picture replaces the
 * loading text.
 */
const styles = StyleSheet.create({
  tip: { ...type.caption, color: colors.textSoft },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  field: {
    flex: 1,
    minWidth: 0,
    height: touchTarget + 4,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
    fontSize: type.body.fontSize,
  },
  picture: {
    width: tpx(120),
    height: touchTarget + 4,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  code: { width: '100%', height: '100%' },
  send: { marginTop: space.m },
})
