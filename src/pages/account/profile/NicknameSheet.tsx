/*
 * Lets a member change the displayed name in a sheet. Opening copies the current name into the
 * field, and confirming trims the text and saves it through `saveProfile`. The sheet closes by
 * itself only if the name was saved or hasn't changed.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { showToast } from '@/utils/messages'

import { saveProfile } from './profile'

export function NicknameSheet({ ref, current }: { ref?: Ref<PopupHandle>; current: string }) {
  const sheet = useRef<PopupHandle>(null)
  const [typed, setTyped] = useState('')
  // While a save is running, both buttons are disabled and the sheet can't be closed, so the
  // member sees how it ends.
  const [busy, run] = useBusy()
  const close = () => sheet.current?.close()
  useImperativeHandle(ref, () => ({
    open: () => {
      // Set on every opening, not just as the initial state: `current` may have changed since the
      // mount, and text from a cancelled edit must not come back.
      setTyped(current)
      sheet.current?.open()
    },
    close,
  }))

  const confirm = () =>
    run(async () => {
      const realName = typed.trim()
      if (!realName) return showToast($t('messages.pleaseInput', { text: $t('setting.nickname') }))
      // An unchanged name needs no request: with 'Ann' as the current name, ' Ann ' is trimmed to
      // 'Ann' and the sheet just closes. If `saveProfile` gives a falsy result, the sheet stays
      // open and keeps the typed text.
      if (realName === current || (await saveProfile({ realName }))) close()
    })

  return (
    <TitledSheet
      ref={sheet}
      title={$t('setting.modifyNickname')}
      height={tpx(300)}
      showCloseButton
      canClose={() => !busy}
    >
      <View style={styles.content}>
        <Txt style={styles.label}>{$t('setting.nickname')}</Txt>
        <TxtInput
          autoFocus
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={confirm}
          maxLength={20}
          returnKeyType="done"
          placeholder={$t('messages.pleaseInput', { text: $t('setting.nickname') })}
          style={styles.field}
        />
        <View style={styles.buttons}>
          <ButtonRow
            buttons={[
              { text: $t('actions.cancel'), disabled: busy, onPress: close },
              {
                text: $t(busy ? 'actions.updating' : 'actions.confirm'),
                isPrimary: true,
                disabled: busy,
                onPress: confirm,
              },
            ]}
          />
        </View>
      </View>
    </TitledSheet>
  )
}

const styles = StyleSheet.create({
  content: { gap: space.s, paddingHorizontal: space.l },
  label: { ...type.body, color: colors.textSoft },
  field: {
    height: tpx(48),
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  buttons: { flexDirection: 'row', marginTop: space.l },
})
