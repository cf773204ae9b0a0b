/*
 * Lets the member choose a carrier and enter a tracking number for the goods being returned. The
 * carriers are loaded for the refund, and the form appears only when there is at least one.
 * Sending goes through sendOrVerify, which also gets a check that reads the refund's state again.
 * The owner then reloads the refund, except after a refusal.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'

import { removeLeadingParticle } from '@/base/text'
import { normalizeWaybill } from '@/base/waybills'
import { FormBusyContext } from '@/components/form/FormBusyContext'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { LabelRow } from '@/components/rows/LabelRow'
import { touchTarget, type } from '@/components/style'
import { TxtInput } from '@/components/TxtInput'
import { useBusy } from '@/components/useBusy'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import type { Id } from '@/services/mainApi/types'
import { sendOrVerify } from '@/services/sendOrVerify'
import { getTransfersTextByKey } from '@/services/translation'
import { showError } from '@/utils/errors'
import { showAlert, showToast } from '@/utils/messages'

import { ChoiceRow } from './ChoiceRow'
import { parseCarriers, parseRefund } from './refundRecords'
import { isReturnDue } from './refundRules'

interface ReturnFormProps {
  refundId: Id
  /** Reloads the refund. Also called after a lost response, when the parcel may have been registered. */
  onSent: () => Promise<void>
}

/** Registers the parcel with which the member returns the goods. */
export function ReturnForm({ refundId, onSent }: ReturnFormProps) {
  const { data, failed, error, reload } = useLoad<unknown>(
    () => mallApi.queryGlobalTbLogisticsOrderRender({ refundId }, { quiet: true }),
    [refundId],
  )
  const companies = parseCarriers(data)
  const [companyId, setCompanyId] = useState<string>()
  const [number, setNumber] = useState('')
  const [busy, run] = useBusy()
  // Shows nothing while loading or when the response lists no carriers, and a retry only after a
  // failure. It must stay below the hooks.
  if (!companies.length) return failed ? <LoadStatus error={error} onRetry={() => void reload()} /> : null

  async function send() {
    // The button's disabled test uses the same normalisation, so a number that normalises to
    // nothing can't be sent.
    const trackingNumber = normalizeWaybill(number)
    try {
      const reply = await sendOrVerify(
        () => mallApi.submitGlobalTbLogisticsOrder({ refundId, companyId, trackingNumber }, { quiet: true }),
        async () => {
          const { data } = await mallApi.getGlobalTbGoodsRefundDetail({ refundId }, { quiet: true })
          const { status } = parseRefund(data)
          // A refund that no longer waits for the return counts as proof that the parcel was
          // registered. The test for undefined is needed because isReturnDue is also false for a
          // missing status, so an unreadable response would otherwise pass as success.
          return status !== undefined && !isReturnDue(status)
        },
      )
      // A refusal returns before onSent, so the form keeps its entries for a correction.
      if (reply.success) showToast($t('common.messages.submitSuccess'))
      else return showAlert('', getTransfersTextByKey(reply.msg) || $t('refund.failedToSubmitRefund'))
    } catch (error) {
      showError(error, 'common.messages.networkError')
    }
    // Reached after success and after a thrown error. Awaiting it keeps the form busy until the
    // reload ends.
    await onSent()
  }

  return (
    <FormBusyContext value={busy}>
      <ChoiceRow
        label={$t('refund.logisticsCompany')}
        placeholder={removeLeadingParticle($t('common.messages.pleaseSelect', { text: '' }))}
        options={companies}
        selectedId={companyId}
        onSelect={setCompanyId}
      />
      <LabelRow label={$t('refund.trackingNumber')} style={styles.row}>
        <TxtInput
          value={number}
          onChangeText={setNumber}
          label={$t('refund.trackingNumber')}
          placeholder={removeLeadingParticle($t('common.messages.pleaseInput', { text: '' }))}
          autoCapitalize="characters"
          autoCorrect={false}
          style={styles.field}
        />
      </LabelRow>
      <PrimaryButton
        text={$t('refund.submit')}
        busy={busy}
        disabled={!companyId || !normalizeWaybill(number)}
        onPress={() => void run(send)}
      />
    </FormBusyContext>
  )
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', paddingVertical: 0 },
  field: { ...type.body, flex: 1, textAlign: 'right', minHeight: touchTarget },
})
