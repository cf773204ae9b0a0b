/*
 * Applies for one invoice covering the top-ups that InvoiceIssue stored. The top-ups are read once
 * on mount, while the draft holds the title fields, filled by typing, by a default from the saved
 * titles or by a choice in TitleSheet. Submitting checks the e-mail address, combines draft and
 * top-ups into an application and sends it. After a success the stored selection is removed,
 * 'invoice-filed' tells the list to reload, and the form closes.
 */
import { useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { $emit } from '@/base/events'
import { tpx } from '@/base/scale'
import { StickyFooter } from '@/components/StickyFooter'
import { FormScroll } from '@/components/form/FormScroll'
import { PrimaryButton } from '@/components/PrimaryButton'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { useOnValueChange } from '@/components/useOnValueChange'
import { $t } from '@/i18n/language'
import { EditRow, editStyles } from '@/pages/address/EditRow'
import { invoiceApi, type TitleSnapshot } from '@/services/mainApi/invoice'
import { useCurrency } from '@/utils/currency'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { useLeaveForm } from '../useLeaveForm'
import { useOnInvoicesChanged } from '../useOnInvoicesChanged'
import {
  applicationOf,
  removeSelectedFlows,
  submitApplication,
  isComplete,
  newDraft,
  readSelectedFlows,
  totalOf,
  withDefaultTitle,
  withText,
  withTitle,
  withType,
} from './application'
import { RequiredLabel, RequiredText, TypeChoice } from './TitleRows'
import { isEmailAddress } from './titles'
import { TitleSheet } from './TitleSheet'

/** Form to apply for an invoice for the top-ups from the previous screen. */
export default function InvoiceIssueApply() {
  // The default matters for the amount below, which is built as a template string and would
  // otherwise begin with the word 'undefined' when there is no symbol.
  const { nowCurrencySymbol = '' } = useCurrency()
  // The function itself is passed, so React calls it for the first render alone. The form keeps
  // its own copy, and the amount and count stay on screen after submit has removed the stored
  // selection.
  const [flows] = useState(readSelectedFlows)
  const [draft, setDraft] = useState(newDraft)
  const [busy, run] = useBusy()
  const finish = useLeaveForm()
  const sheet = useRef<PopupHandle>(null)

  // Asks for the first 100 saved titles. They serve both as the source of the default title and as
  // the choices in the sheet, and the event below reloads them after titles have been changed
  // elsewhere.
  const titles = useLoad(() => invoiceApi.queryInvoiceTitleList({ pageNum: 1, pageSize: 100 }))
  useOnInvoicesChanged('invoice-titles-changed', titles.reload)
  const savedTitles = titles.data?.dataList ?? []
  // Titles may arrive after the member has begun to type. The updater hands withDefaultTitle the
  // current draft, not the one from an earlier render, so it can take into account what has
  // already been entered.
  useOnValueChange(savedTitles, (entries) => setDraft((now) => withDefaultTitle(now, entries)))

  const { fields } = draft
  const amount = `${nowCurrencySymbol}${totalOf(flows)}`
  // Returns the value and the change handler that an input needs, to be spread into it:
  // field('email') binds an input to fields.email. The updater form builds each change on the
  // latest draft, so quick changes to two fields don't overwrite each other.
  const field = (name: keyof TitleSnapshot) => ({
    value: fields[name],
    onChangeText: (text: string) => setDraft((now) => withText(now, name, text)),
  })

  // The ids are joined into the comma-separated string that InvoiceOrderDetail also gets from
  // InvoiceDetail: top-ups 11 and 12 become '11,12'. Without top-ups there is nothing to open, so
  // a message is shown.
  const openMovements = () =>
    flows.length
      ? navigationService.navigate('InvoiceOrderDetail', { flowIds: flows.map(({ id }) => id).join(',') })
      : showToast($t('invoice.noOrderData'))

  const openHistory = () => navigationService.navigate('InvoiceHistory')

  const submit = () =>
    run(async () => {
      // The button depends on isComplete, while the form of the address is checked here, when the
      // member submits. An invalid address ends the work before any request and leaves the draft
      // unchanged.
      if (!isEmailAddress(fields.email)) return showToast($t('invoice.pleaseEnterValidEmail'))
      const result = await submitApplication(applicationOf(draft, flows))
      // When showSubmitResult returns false the form stays open and the stored top-ups are kept,
      // so the member can try again with the same data. openHistory gives it a way to lead the
      // member to the existing applications.
      if (!showSubmitResult(result, { errorKey: 'common.requestFailed', openRecords: openHistory })) return
      showToast($t('invoice.submitSuccess'))
      // Comes after the result is known, since removing the selection earlier would lose it on a
      // failure, and before the event, so that listeners don't find top-ups that have just been
      // covered.
      removeSelectedFlows()
      $emit('invoice-filed')
      // Awaited last, so the work given to run, and with it the busy state of the form and button,
      // lasts until leaving has finished.
      await finish()
    })

  // The tax number is shown just for title type '2', and isComplete decides on the whole draft
  // whether the button is enabled. The sheet marks a title as chosen when draft.isChosen is set; a
  // titleId without that flag is not marked.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('invoice.issueElectronicInvoice')} />
      <FormScroll busy={busy} contentContainerStyle={styles.content}>
        <Card>
          <LabelRow label={$t('invoice.invoiceAmount')}>
            <Txt style={styles.amount}>{amount}</Txt>
          </LabelRow>
          <LabelRow label={$t('invoice.invoiceContent')}>{$t('invoice.rechargeInvoiceContent')}</LabelRow>
          <View style={styles.summary}>
            <Txt style={styles.sum}>
              {`${$t('invoice.totalAmount')} `}
              <Txt style={styles.figure}>{amount}</Txt>
              {` ${$t('common.total')} `}
              <Txt style={styles.figure}>{flows.length}</Txt>
              {` ${$t('invoice.totalOrders')}`}
            </Txt>
            <Press small onPress={openMovements}>
              <Txt style={styles.accent}>{$t('invoice.viewDetails')}</Txt>
            </Press>
          </View>
        </Card>

        <Card>
          <Txt role="heading" style={styles.heading}>
            {$t('invoice.invoiceDetails')}
          </Txt>
          <TypeChoice
            label={<RequiredLabel>{$t('invoice.headerType')}</RequiredLabel>}
            types={['1', '2']}
            value={fields.titleType}
            onChange={(titleType) => setDraft((now) => withType(now, titleType))}
          />
          <EditRow label={<RequiredLabel>{$t('invoice.invoiceHeader')}</RequiredLabel>}>
            <View style={styles.nameRow}>
              <TxtInput
                label={$t('invoice.invoiceHeader')}
                placeholder={$t('invoice.enterPersonalOrCompanyName')}
                style={[editStyles.input, styles.name]}
                {...field('titleName')}
              />
              <Press small onPress={() => sheet.current?.open()} style={styles.select}>
                <Txt style={styles.accent}>{$t('invoice.select')}</Txt>
              </Press>
            </View>
          </EditRow>
          {fields.titleType === '2' ? (
            <RequiredText
              label={$t('invoice.taxNumber')}
              placeholder={$t('invoice.enterCorrectTaxpayerNumber')}
              autoCapitalize="characters"
              autoCorrect={false}
              {...field('taxNumber')}
            />
          ) : null}
        </Card>

        <Card>
          <Txt role="heading" style={styles.heading}>
            {$t('invoice.receiveInfo')}
          </Txt>
          <RequiredText
            label={$t('invoice.email')}
            placeholder={$t('invoice.enterEmail')}
            keyboardType="email-address"
            autoComplete="email"
            autoCapitalize="none"
            {...field('email')}
          />
        </Card>
      </FormScroll>
      <StickyFooter>
        <PrimaryButton
          text={$t('invoice.submitApplication')}
          busy={busy}
          disabled={!isComplete(draft, flows)}
          onPress={submit}
          style={styles.submit}
        />
      </StickyFooter>
      <TitleSheet
        ref={sheet}
        titles={savedTitles}
        load={titles}
        chosenId={draft.isChosen ? draft.titleId : undefined}
        onChoose={(title) => setDraft(withTitle(title))}
      />
    </View>
  )
}

/**
 * The name input shares its row with the select button: flex 1 with minWidth 0 lets a long name
 * shrink to the free width, so the button keeps its place.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xxl },
  amount: { ...type.figure, color: colors.accent },
  summary: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  sum: { ...type.caption, flex: 1 },
  figure: { ...type.caption, color: colors.accent },
  accent: { ...type.body, color: colors.accent },
  heading: { ...type.subtitle, paddingVertical: space.s },
  nameRow: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flex: 1, minWidth: 0 },
  select: {
    paddingHorizontal: space.m,
    paddingVertical: tpx(5),
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  submit: { flex: 1 },
})
