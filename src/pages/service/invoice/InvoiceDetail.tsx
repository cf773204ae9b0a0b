import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { ArrowMark } from '@/components/ArrowMark'
import { Foot } from '@/components/Foot'
import { LoadNote } from '@/components/LoadNote'
import { MainButton } from '@/components/MainButton'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenBar } from '@/components/ScreenBar'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { useBusy } from '@/components/useBusy'
import { noSuchRecord, useLoad } from '@/components/useLoad'
import { useTranslations } from '@/components/useTranslations'
import { $t } from '@/i18n/language'
import { openDocument } from '@/platform/openDocument'
import { invoiceApi, type InvoiceApplyRecord, type InvoiceFile } from '@/services/mainApi/invoice'
import type { Id } from '@/services/mainApi/types'
import { useCurrency } from '@/utils/currency'
import { tellFailure } from '@/utils/failures'
import { showToast } from '@/utils/messages'
import { navigationService } from '@/utils/navigationService'

import { InvoiceStatus } from './InvoiceStatus'
import { titleTypeText } from './TitleRows'
import { wholeRecord } from './titles'

const issued = 2

/** One application: what it is for, whom it names, and the invoice once it is there. */
export default function InvoiceDetail({ route }: ScreenProps<'InvoiceDetail'>) {
  const id = route.params?.id
  const detail = useLoad(
    () => (id ? invoiceApi.getInvoiceApplyDetail(id).then(wholeRecord) : noSuchRecord()),
    [id],
  )
  const record: Partial<InvoiceApplyRecord> | undefined = detail.data
  return (
    <View style={styles.screen}>
      <ScreenBar title={$t('invoice.detail')} />
      {record ? (
        <Facts record={record} />
      ) : (
        <LoadNote loading={detail.loading} error={detail.error} onRetry={detail.reload} />
      )}
      {record?.id && Number(record.status) === issued ? <InvoiceActions id={record.id} /> : null}
    </View>
  )
}

const optional = ['taxNumber', 'bankName', 'bankAccount', 'address', 'phone', 'email'] as const

function Facts({ record }: { record: Partial<InvoiceApplyRecord> }) {
  const { nowCurrencySymbol = '' } = useCurrency()
  const { invoiceSnapshot: title = {}, flowIds, remark } = record
  const translate = useTranslations([remark])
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
          <LabelRow label={$t('invoice.rechargeOrder')} after={<ArrowMark />}>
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

const base64Of = (file?: InvoiceFile) =>
  typeof file === 'string' ? file : file?.fileBase64 || file?.base64 || ''

/** An issued invoice can be read, and sent once more. */
function InvoiceActions({ id }: { id: Id }) {
  const [sending, runSending] = useBusy()
  const [opening, runOpening] = useBusy()

  const resend = () =>
    runSending(async () => {
      try {
        const reply = await invoiceApi.resendInvoiceEmail(id)
        if (!reply.success) return tellFailure(reply, 'invoice.resendFailed')
        showToast($t('invoice.resendSuccess'))
      } catch (error) {
        tellFailure(error, 'invoice.resendFailed')
      }
    })

  const view = () =>
    runOpening(async () => {
      try {
        const reply = await invoiceApi.downloadInvoiceFileBase64(id)
        const file = base64Of(reply.data)
        if (!file) return tellFailure(reply, 'invoice.downloadFileFailed')
        if (!(await openDocument(file, `invoice-${id}.pdf`))) showToast($t('invoice.openDocumentFailed'))
      } catch (error) {
        tellFailure(error, 'invoice.downloadFileFailed')
      }
    })

  return (
    <Foot>
      <MainButton text={$t('invoice.resend')} busy={sending} onPress={resend} style={styles.button} />
      <MainButton text={$t('invoice.viewInvoice')} busy={opening} onPress={view} style={styles.button} />
    </Foot>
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
