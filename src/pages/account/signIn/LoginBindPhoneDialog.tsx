/*
 * Asks for a phone number and the code sent to it, and passes both to `mainApi.bindPhone`. A
 * parent opens the dialog through its ref and may add request fields, which wait in state until
 * the member confirms. A success closes the dialog and then calls `onBindSuccess`, while a
 * rejection leaves it open with its text for another try.
 */
import { useImperativeHandle, useState, type Ref } from 'react'

import { codeField } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { mainApi } from '@/services/mainApi'
import { showError } from '@/utils/errors'

import { CenterDialog } from '../CenterDialog'
import { GetMessageBtn } from '../GetMessageBtn'
import { InputRow } from '../InputRow'

export interface BindPhoneHandle {
  /** Opens the dialog. The fields of `extra` are added to the request, and replace the phone number and the code. */
  openDialog: (extra?: Record<string, unknown>) => void
}

export function LoginBindPhoneDialog({
  ref,
  onBindSuccess,
}: {
  ref?: Ref<BindPhoneHandle>
  onBindSuccess?: () => void
}) {
  const [visible, setVisible] = useState(false)
  const [phoneNo, setPhoneNo] = useState('')
  const [smsCode, setSmsCode] = useState('')
  const [extra, setExtra] = useState<Record<string, unknown>>()
  const [busy, run] = useBusy()
  // The empty dependency list is enough, because React keeps the state setters the same for the
  // life of the component.
  useImperativeHandle(
    ref,
    () => ({
      openDialog: (fields) => {
        // A call without fields stores `undefined`, which drops the fields of an earlier opening.
        setExtra(fields)
        setVisible(true)
      },
    }),
    [],
  )

  // Also guards the keyboard's submit key, which doesn't go through the confirm button.
  const canBind = Boolean(phoneNo && smsCode)
  // Only this path empties the fields. A successful request just hides the dialog, so its text is
  // still there at the next opening.
  const handleClose = () => {
    setVisible(false)
    setPhoneNo('')
    setSmsCode('')
    setExtra(undefined)
  }
  const handleBind = () =>
    run(async () => {
      try {
        // If the back end rejects the phone number, the request layer shows the reason.
        if (!(await mainApi.bindPhone({ phoneNo, smsCode, ...extra }))?.success) return
        setVisible(false)
        onBindSuccess?.()
      } catch (failure) {
        showError(failure)
      }
    })

  return (
    <CenterDialog
      visible={visible}
      title={$t('login.bindPhone')}
      canConfirm={canBind}
      busy={busy}
      onConfirm={handleBind}
      onCancel={handleClose}
    >
      <InputRow
        icon="phone"
        name="text.phone"
        keyboardType="phone-pad"
        digits={11}
        value={phoneNo}
        onChangeText={setPhoneNo}
      />
      <InputRow
        icon="msgcode"
        name="text.smsCode"
        {...codeField}
        value={smsCode}
        onChangeText={setSmsCode}
        onSubmitEditing={() => canBind && void handleBind()}
        after={<GetMessageBtn phoneNo={phoneNo} />}
      />
    </CenterDialog>
  )
}
