/*
 * Loads a saved invoice buyer when the route has an id, or starts with an empty form when it has
 * none. The form copies the buyer into local state once, so it is mounted only after the load has
 * delivered data. Saving and deleting share one path: send the change, show a toast, announce the
 * change by event, then leave the screen. That path stops at the first step if the change was not
 * accepted, which keeps the form open with the member's entries.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $emit } from '@/base/events'
import { parseFlag } from '@/base/json'
import { StickyFooter } from '@/components/StickyFooter'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Card } from '@/components/rows/Card'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { requireData, useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { DefaultSwitch } from '@/pages/address/DefaultSwitch'
import { EditRow } from '@/pages/address/EditRow'
import type { ApiResponse } from '@/services/response'
import { invoiceApi, type InvoiceTitle, type TitleSnapshot } from '@/services/mainApi/invoice'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { useLeaveForm } from '../useLeaveForm'
import { RequiredText, TypeChoice } from './TitleRows'
import { addTitle, changeTitle, isEmailAddress, removeTitle, snapshotOf } from './titles'

/** Adds or edits a saved buyer for invoices. */
export default function InvoiceTitleEdit({ route }: ScreenProps<'InvoiceTitleEdit'>) {
  const id = route.params?.id
  // Without an id nothing is requested and the form below is shown at once with an empty buyer.
  // With an id, the form waits for `title.data`, and a failed load offers a retry in its place.
  const title = useLoad(
    () => (id ? invoiceApi.getInvoiceTitleDetail({ id }).then(requireData) : undefined),
    [id],
  )
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t(id ? 'invoice.editCommonTitle' : 'invoice.addCommonTitle')} />
      {!id || title.data ? (
        <TitleForm key={id} title={title.data ?? {}} />
      ) : (
        <LoadStatus loading={title.loading} error={title.error} onRetry={title.reload} />
      )}
    </View>
  )
}

/** Waits until a change is saved. After an error, shows the error and resolves to `false`. */
async function isSaved(change: Promise<ApiResponse>, errorKey: string) {
  // A rejected promise is turned into an unsuccessful reply, so a failed request and a refusal by
  // the server go through the same check, and callers can await this without a catch.
  const reply = await change.catch((error: unknown) => ({ success: false, error }))
  // A rejected request carries its original error in `error`; a refusal has none, so the reply
  // itself is passed on to be shown.
  if (!reply.success) showError('error' in reply ? reply.error : reply, errorKey)
  return Boolean(reply.success)
}

/**
 * State is initialised from `title` at mount and does not follow later changes of the prop. The
 * parent therefore sets `key={id}`, which mounts a new form for another buyer.
 */
function TitleForm({ title }: { title: InvoiceTitle }) {
  // Comes from the loaded buyer, so it is undefined for a new one. That decides between creating
  // and changing in `save`, and whether the delete button exists.
  const { id } = title
  // A buyer without a type starts as '2', the business type. The snapshot holds strings, which the
  // comparison with '2' and the `trim` calls below depend on.
  const [fields, setFields] = useState(() => snapshotOf({ ...title, titleType: title.titleType || '2' }))
  const [isDefault, setDefault] = useState(parseFlag(title.isDefault))
  const [busy, run] = useBusy()
  // Tells which button started the current request, so that only that one shows progress while
  // `busy` disables both.
  const [isDeleting, setIsDeleting] = useState(false)
  const finish = useLeaveForm()

  const isBusiness = fields.titleType === '2'
  // Name and tax number count only for a business, matching the inputs that are shown; otherwise a
  // person could be blocked by a field that is not on the screen. The e-mail address is required
  // in both cases.
  const requiredFields = [fields.email, ...(isBusiness ? [fields.titleName, fields.taxNumber] : [])]
  // Merges into the latest state instead of the rendered `fields`, so two changes before the next
  // render do not overwrite each other.
  const set = (change: Partial<TitleSnapshot>) => setFields((now) => ({ ...now, ...change }))
  // Binds an input to one entry of the snapshot. It is spread into `RequiredText`, which passes
  // the props on to the text input.
  const field = (name: keyof TitleSnapshot) => ({
    value: fields[name],
    onChangeText: (text: string) => set({ [name]: text }),
  })

  /** Saves or deletes the buyer. The form stays busy until the screen has closed; `send` shows its own errors. */
  const write = (send: () => Promise<boolean>, doneKey: string) =>
    run(async () => {
      // False means that the change failed and its error has been handled, so there is no toast,
      // event or navigation, and the member can try again.
      if (!(await send())) return
      showToast($t(doneKey))
      $emit('invoice-titles-changed')
      await finish()
    })

  const save = () => {
    // The button only requires non-blank text, so 'abc' gets this far and is stopped here, before
    // anything is sent.
    if (!isEmailAddress(fields.email)) return showToast($t('invoice.enterCorrectEmailFormat'))
    // The switch holds a boolean, but the request carries the default flag as 1 or 0.
    const entry = { ...fields, isDefault: isDefault ? 1 : 0 }
    const errorKey = 'invoice.saveFailed'
    // Needed because a failed delete leaves this true; a save after it would otherwise show its
    // progress on the delete button.
    setIsDeleting(false)
    void write(
      async () =>
        id === undefined
          ? showSubmitResult(await addTitle(entry, () => invoiceApi.createInvoiceTitle(entry)), {
              errorKey,
            })
          : isSaved(changeTitle({ id, ...entry }), errorKey),
      'invoice.saveSuccess',
    )
  }
  // The non-null assertion on `id` holds because the only button that calls this is rendered when
  // `id` is defined.
  const remove = () => {
    setIsDeleting(true)
    void write(() => isSaved(removeTitle(id!), 'invoice.deleteFailed'), 'invoice.deleteSuccess')
  }

  return (
    <>
      <FormScroll busy={busy} contentContainerStyle={styles.content}>
        <Card>
          <TypeChoice
            label={<Txt style={styles.label}>{$t('invoice.titleType')}</Txt>}
            types={['2', '1']}
            value={fields.titleType}
            onChange={(titleType) => set({ titleType })}
          />
          {isBusiness ? (
            <>
              <RequiredText
                label={$t('invoice.invoiceTitle')}
                placeholder={$t('invoice.enterPersonalOrCompanyName')}
                {...field('titleName')}
              />
              <RequiredText
                label={$t('invoice.taxNumber')}
                placeholder={$t('invoice.enterCorrectTaxNumber')}
                autoCapitalize="characters"
                autoCorrect={false}
                {...field('taxNumber')}
              />
            </>
          ) : null}
          <RequiredText
            label={$t('invoice.email')}
            placeholder={$t('invoice.enterEmail')}
            keyboardType="email-address"
            autoComplete="email"
            autoCapitalize="none"
            {...field('email')}
          />
        </Card>
        <Card>
          <EditRow first label={$t('invoice.setAsDefaultTitle')}>
            <View style={styles.switch}>
              <DefaultSwitch
                label={$t('invoice.setAsDefaultTitle')}
                value={isDefault}
                onChange={setDefault}
              />
            </View>
          </EditRow>
        </Card>
      </FormScroll>
      <StickyFooter>
        {id === undefined ? null : (
          <PrimaryButton
            text={$t('invoice.delete')}
            busy={busy && isDeleting}
            disabled={busy}
            onPress={remove}
            style={[styles.button, styles.delete]}
          />
        )}
        <PrimaryButton
          text={$t('invoice.save')}
          busy={busy && !isDeleting}
          disabled={busy || !requiredFields.every((text) => text.trim())}
          onPress={save}
          style={styles.button}
        />
      </StickyFooter>
    </>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xxl },
  label: { ...type.body, color: colors.textSoft },
  switch: { alignItems: 'flex-end' },
  button: { flex: 1 },
  delete: { backgroundColor: colors.danger },
})
