/*
 * Shows a sheet with a form for the Alipay account and saves it for the member. The outer
 * component owns the sheet, the busy state and the typed input; `AccountSheet` merges that input
 * with the account already known, checks it and sends it. After a successful save the control
 * returns to the outer component, which clears the input, closes the sheet and tells its parent.
 */
import { useImperativeHandle, useRef, useState, type Ref } from 'react'
import { StyleSheet } from 'react-native'

import { tpx } from '@/base/scale'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { $t } from '@/i18n/language'
import { showErrorAlert } from '@/pages/account/formAlerts'
import { getTransfersTextByKey } from '@/services/translation'
import { useAppDispatch, useAppSelector } from '@/store/hooks'
import { getInfo } from '@/store/user'
import { showAlert } from '@/utils/messages'

import { AccountFields } from '../income/AccountFields'
import { useKnownAccount } from '../income/useKnownAccount'
import { saveAccount, type AccountForm } from '../income/withdrawalAccount'

interface ProxyAliAccountPopupProps {
  ref?: Ref<PopupHandle>
  onClose?: () => void
  onSetAliAccountSuccess?: () => void
}

const showMessage = (text: string) => showAlert($t('common.tip'), text)

/** Sets the Alipay account that receives an agent's commission. Unsaved input is kept when the sheet closes. */
export function ProxyAliAccountPopup({ ref, onClose, onSetAliAccountSuccess }: ProxyAliAccountPopupProps) {
  const sheet = useRef<PopupHandle>(null)
  const [busy, run] = useBusy()
  // Holds only the fields that the member has changed. It lives outside the sheet's content, so
  // closing the sheet doesn't discard it.
  const [typed, setTyped] = useState<Partial<AccountForm>>({})
  const close = () => {
    sheet.current?.close()
    onClose?.()
  }
  // Has no dependency list, so the handle is renewed on each render and `close` calls the current
  // `onClose`.
  useImperativeHandle(ref, () => ({ open: () => sheet.current?.open(), close }))

  return (
    <TitledSheet
      ref={sheet}
      title={$t('wallets.bindAlipay')}
      height={tpx(360)}
      canClose={() => !busy}
      onRequestClose={onClose}
    >
      <AccountSheet
        {...{ busy, run, typed, close }}
        onType={(change) => setTyped((before) => ({ ...before, ...change }))}
        onSaved={() => {
          // The saved values now belong to the account itself; keeping them here would let them
          // hide a later change to it.
          setTyped({})
          close()
          onSetAliAccountSuccess?.()
        }}
      />
    </TitledSheet>
  )
}

interface AccountSheetProps {
  busy: boolean
  run: ReturnType<typeof useBusy>[1]
  typed: Partial<AccountForm>
  onType: (change: Partial<AccountForm>) => void
  onSaved: () => void
  close: () => void
}

function AccountSheet({ busy, run, typed, onType, onSaved, close }: AccountSheetProps) {
  const dispatch = useAppDispatch()
  const { userWithdrawalList, mobileNo } = useAppSelector((state) => state.user)
  const { known, loading } = useKnownAccount(userWithdrawalList)
  // Typed fields win, even when empty. With a known name "A" and account "1", typing "2" as the
  // account gives "A" and "2"; clearing the account gives an empty one, which `save` rejects.
  const form = { ...known, ...typed }

  // A missing field ends the save with a message and leaves the sheet open. Only the first missing
  // field is reported, the name before the account.
  const save = async () => {
    if (!form.realName) return showMessage($t('wallets.inputNameTip'))
    if (!form.account) return showMessage($t('wallets.inputAccountTip'))
    try {
      const reply = await saveAccount(form, { mobileNo })
      // A reply without success joins the thrown errors, so both are shown by the same `catch` and
      // the input is kept.
      if (!reply.success) throw reply
      showMessage(getTransfersTextByKey(reply.msg) || $t('common.messages.updateSuccess'))
      // Not awaited, so the sheet closes without waiting for the member's record to be refreshed.
      void dispatch(getInfo())
      onSaved()
    } catch (error) {
      showErrorAlert(error, 'common.messages.updateFail', $t('common.tip'))
    }
  }

  return (
    <FormScroll busy={busy} contentContainerStyle={styles.content}>
      <Txt style={styles.tip}>{$t('wallets.bindAlipayTips')}</Txt>
      <AccountFields form={form} onChange={onType} />
      <PrimaryButton text={$t('actions.sure')} busy={busy || loading} onPress={() => void run(save)} />
      <Press onPress={close} style={styles.cancel}>
        <Txt style={type.button}>{$t('actions.cancel')}</Txt>
      </Press>
    </FormScroll>
  )
}

const styles = StyleSheet.create({
  content: { gap: space.m, paddingHorizontal: space.l },
  tip: { ...type.caption, color: colors.textSoft },
  cancel: { minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
})
