/*
 * Shows one invoice application, loaded by the id in the route. Facts renders the amount, the
 * receiving e-mail and the title details from the snapshot stored with the application. Once the
 * status says that the invoice is issued, InvoiceActions adds a footer for sending the e-mail
 * again and for opening the file. Each action makes its own request by the application's id and
 * reports its result in a message, without changing the loaded record.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { Chevron } from '@/components/Chevron'
import { StickyFooter } from '@/components/StickyFooter'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { noSuchRecord, requireData, useLoad } from '@/components/useLoad'
import { useTranslations } from '@/components/useTranslations'
import { $t } from '@/i18n/language'
import { openDocument } from '@/platform/openDocument'
import { invoiceApi, type InvoiceApplyRecord, type InvoiceFile } from '@/services/mainApi/invoice'
import type { Id } from '@/services/mainApi/types'
import { useCurrency } from '@/utils/currency'
import { showError } from '@/utils/errors'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { InvoiceStatus } from './InvoiceStatus'
import { titleTypeText } from './TitleRows'

/**
 * The status is converted with Number before it is compared, so both 2 and '2' bring up the
 * footer.
 */
const issued = 2

/** An invoice application, with the invoice once it has been issued. */
export default function InvoiceDetail({ route }: ScreenProps<'InvoiceDetail'>) {
  const id = route.params?.id
  // Without an id no request is made; noSuchRecord takes its place, so the screen handles a
  // missing id through the same load state as a request.
  const detail = useLoad(
    () => (id ? invoiceApi.getInvoiceApplyDetail(id).then(requireData) : noSuchRecord()),
    [id],
  )
  const record: Partial<InvoiceApplyRecord> | undefined = detail.data
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('invoice.detail')} />
      {record ? (
        <Facts record={record} />
      ) : (
        <LoadStatus loading={detail.loading} error={detail.error} onRetry={detail.reload} />
      )}
      {record?.id && Number(record.status) === issued ? <InvoiceActions id={record.id} /> : null}
    </View>
  )
}

/**
 * These rows appear in this order, and just for fields that have a value, unlike the title name,
 * which falls back to '--'. Each name serves as a key of the snapshot and as the end of a
 * translation key, such as 'invoice.taxNumber', so a new entry needs both.
 */
const optional = ['taxNumber', 'bankName', 'bankAccount', 'address', 'phone', 'email'] as const

function Facts({ record }: { record: Partial<InvoiceApplyRecord> }) {
  const { nowCurrencySymbol = '' } = useCurrency()
  // An undefined snapshot becomes an empty object, so the rows below can read its fields and show
  // their fallbacks.
  const { invoiceSnapshot: title = {}, flowIds, remark } = record
  const translate = useTranslations([remark])
  // flowIds is a comma-separated string and is passed on unchanged, in the format that
  // InvoiceIssueApply also builds for this screen. '11,12,13' is counted as 3 orders in the row
  // below. Empty or missing ids need their own check there, since splitting '' would count 1.
  const openMovements = () =>
    flowIds
      ? navigationService.navigate('InvoiceOrderDetail', { flowIds })
      : showToast($t('invoice.noOrderData'))

  return (
    <ScrollView contentContainerStyle={styles.content}>
      <Card>
        <LabelRow label={$t('invoice.amount')}>
          <Txt style={styles.amount}>
            {nowCurrencySymbol}
            {record.applyAmount || 0}
          </Txt>
        </LabelRow>
        <LabelRow label={$t('invoice.content')}>{$t('invoice.recharge')}</LabelRow>
        <Press onPress={openMovements}>
          <LabelRow label={$t('invoice.rechargeOrder')} after={<Chevron />}>
            <Txt>{`${flowIds ? flowIds.split(',').length : 0}${$t('invoice.orders')}`}</Txt>
          </LabelRow>
        </Press>
      </Card>
      <Card>
        <Txt role="heading" style={styles.heading}>
          {$t('invoice.receiveInfo')}
        </Txt>
        <LabelRow label={$t('invoice.email')}>{title.email || '--'}</LabelRow>
      </Card>
      <Card>
        <View style={styles.head}>
          <Txt role="heading" style={styles.heading}>
            {$t('invoice.invoiceDetail')}
          </Txt>
          <InvoiceStatus status={record.status} />
        </View>
        <LabelRow label={$t('invoice.titleType')}>{titleTypeText(title.titleType)}</LabelRow>
        <LabelRow label={$t('invoice.titleName')}>{title.titleName || '--'}</LabelRow>
        {optional.map((name) =>
          title[name] ? (
            <LabelRow key={name} label={$t(`invoice.${name}`)}>
              {title[name]}
            </LabelRow>
          ) : null,
        )}
        {remark ? <LabelRow label={$t('invoice.remark')}>{translate(remark)}</LabelRow> : null}
      </Card>
    </ScrollView>
  )
}

/**
 * The file arrives as a plain string or as an object with the content in one of two fields. Using
 * || lets an empty fileBase64 fall through to base64. The result is '' when there is no content,
 * which view treats as a failed download.
 */
const base64Of = (file?: InvoiceFile) =>
  typeof file === 'string' ? file : file?.fileBase64 || file?.base64 || ''

/** Buttons to open an issued invoice, and to send its e-mail again. */
function InvoiceActions({ id }: { id: Id }) {
  // Each button has its own busy state, so opening the invoice doesn't show the e-mail button as
  // busy, or the other way round.
  const [sending, runSending] = useBusy()
  const [opening, runOpening] = useBusy()

  const resend = () =>
    runSending(async () => {
      // A request can fail in two ways, with a reply whose success is false or with an exception.
      // Both end in the same error text, and the success message is reached in neither case.
      try {
        const reply = await invoiceApi.resendInvoiceEmail(id)
        if (!reply.success) return showError(reply, 'invoice.resendFailed')
        showToast($t('invoice.resendSuccess'))
      } catch (error) {
        showError(error, 'invoice.resendFailed')
      }
    })

  const view = () =>
    runOpening(async () => {
      try {
        const reply = await invoiceApi.downloadInvoiceFileBase64(id)
        const file = base64Of(reply.data)
        // The content decides here, not the success flag: a reply without a file is an error even
        // if it claims success. The reply is passed on so that showError can use it.
        if (!file) return showError(reply, 'invoice.downloadFileFailed')
        // A falsy result from openDocument means that the file was downloaded but not opened, so
        // it gets its own message. An exception from it lands in the catch below and is reported
        // as a failed download.
        if (!(await openDocument(file, `invoice-${id}.pdf`))) showToast($t('invoice.openDocumentFailed'))
      } catch (error) {
        showError(error, 'invoice.downloadFileFailed')
      }
    })

  return (
    <StickyFooter>
      <PrimaryButton text={$t('invoice.resend')} busy={sending} onPress={resend} style={styles.button} />
      <PrimaryButton text={$t('invoice.viewInvoice')} busy={opening} onPress={view} style={styles.button} />
    </StickyFooter>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xxl },
  amount: { ...type.title, color: colors.accent },
  heading: { ...type.subtitle, paddingVertical: space.s },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: tpx(40) },
  button: { flex: 1 },
})
