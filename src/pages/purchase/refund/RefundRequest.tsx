/*
 * Collects and submits a refund request for one order line. The goods status and the chosen refund
 * type select a template from the service, and that template supplies the reasons, the maximum
 * amount and whether the amount can be edited. Changing the type therefore loads another template
 * and clears what depended on the old one. The service counts in fen while the member reads and
 * types yuan, so the amount is converted for display and again in send. After a successful submit,
 * the order screens are notified before this screen closes.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { division } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { parseFlag } from '@/base/json'
import { StickyFooter } from '@/components/StickyFooter'
import { AutoHeightTextInput } from '@/components/form/AutoHeightTextInput'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { TxtInput } from '@/components/TxtInput'
import { UploadCard } from '@/components/upload/UploadCard'
import { useBusy } from '@/components/useBusy'
import { useScreenActiveCheck } from '@/components/useScreenActiveCheck'
import { useLoad } from '@/components/useLoad'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import { getTransfersTextByKey } from '@/services/translation'
import { showToast } from '@/utils/messages'
import { saveGetback } from '@/utils/navigation'
import { showSubmitResult } from '@/utils/showSubmitResult'

import { notifyOrdersChanged } from '../payments'
import { submitRefund } from './submitRefund'
import { ChoiceRow } from './ChoiceRow'
import { parseRefundTemplate, type RefundTemplate } from './refundRecords'
import { RefundedGoods } from './RefundedGoods'
import { parseFen } from './refundRules'

const refundOnly = '1'
const withReturn = '2'
const maxPictures = 3

/** Requests a refund of paid goods, with or without a return. */
export default function RefundRequest({ navigation, route }: ScreenProps<'OrderDetailTbGlobalRefund'>) {
  // purchaseOrderLineId goes into both the template request and the submit, detailId only into the
  // submit.
  const { purchaseOrderLineId, detailId, isInnerPurchase } = route.params ?? {}
  // A missing status becomes 2, the code that goodsStatusOf also gives to order states it doesn't
  // list. Number() lets the comparison with 1 below work for a status that arrives as text.
  const goodsStatus = Number(route.params?.goodsStatus ?? 2)
  const isInner = parseFlag(isInnerPurchase)
  // Status 1 stands for goods the seller hasn't sent yet, so there is nothing to return and the
  // form starts with a plain refund. This is only the initial value; the member can change it.
  const [refundType, setRefundType] = useState(goodsStatus === 1 ? refundOnly : withReturn)
  const [reasonId, setReasonId] = useState<string>()
  // Undefined means untouched: the field shows the maximum and send uses it. An empty string means
  // the member cleared the field, which send rejects.
  const [typed, setTyped] = useState<string>()
  const [description, setDescription] = useState('')
  const [evidences, setEvidences] = useState<string[]>([])
  // Disables the submit button, so the request isn't sent while pictures are still uploading.
  const [uploading, setUploading] = useState(false)
  const [busy, run] = useBusy()
  const isScreenActive = useScreenActiveCheck()

  // Shared by the template request and the submit, so the refund is sent for the same line, type
  // and goods status that the limits were loaded for.
  const query = { purchaseOrderLineId, refundType, goodsStatus }
  // The template and submit methods must be chosen by the same flag, or a refund would be checked
  // against limits from the other kind of order.
  const render = isInner ? mallApi.getGlobalTbProcessRefundOrderRender : mallApi.getGlobalTbGoodsRefundRender
  const submit = isInner
    ? mallApi.submitGlobalTbGoodsProcessRefundOrder
    : mallApi.submitGlobalTbGoodsRefundOrder
  const { data, loading, failed, error, reload } = useLoad<unknown>(
    () => render(query, { quiet: true }),
    [query],
  )
  // Undefined while nothing is loaded, and also when the response has no positive amount or no
  // reason with both id and name.
  const template = parseRefundTemplate(data)

  /** Resets the reason and the amount, which depend on the type of refund. */
  const chooseType = (next: string) => {
    setRefundType(next)
    // The ids belong to the old template. send only checks that some reason is set, so a kept id
    // could be submitted without being among the new options.
    setReasonId(undefined)
    // Undefined rather than an empty string, so that the field shows the new template's maximum.
    setTyped(undefined)
  }

  /** Returns to the order's screen, which shows the state of the refund. */
  const leave = () => {
    notifyOrdersChanged()
    // The submit may finish after the member has left; going back then would close a different
    // screen. The orders are notified in either case.
    if (isScreenActive()) saveGetback(navigation)
  }

  async function send({ maxFee, canEditFee }: RefundTemplate) {
    // With a maximum of 5000 fen, an untouched field gives 5000, '12.5' gives 1250, and '60' gives
    // 6000, which is rejected below. Typed text is ignored when the template forbids editing.
    const refundFee = canEditFee && typed !== undefined ? parseFen(typed) : maxFee
    if (!reasonId) return showToast($t('refund.pleaseSelectReason'))
    // parseFen returns undefined for invalid text and for zero, so the first test catches both.
    // The maximum itself is allowed.
    if (!refundFee || refundFee > maxFee) return showToast($t('refund.pleaseEnterAmount'))
    const refund = { detailId, refundType, refundFee, reasonId, description, evidences }
    // The request is handed over as a function, so it starts only when submitRefund calls it.
    const result = await submitRefund(refund, () => submit({ ...query, ...refund }, { quiet: true }))
    const isRequested = showSubmitResult(result, {
      successKey: 'common.messages.submitSuccess',
      errorKey: 'refund.failedToSubmitRefund',
      titleKey: '',
      openRecords: leave,
    })
    // Otherwise the screen stays open with its entries kept, so the member can try again.
    if (isRequested) leave()
  }

  // The choice of type stays outside the template checks, so the member can switch to the other
  // type even when the current one fails to load or allows no refund. A retry appears only after a
  // failed load, not after a response without a usable template.
  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t(refundType === withReturn ? 'refund.applyRefundReturn' : 'refund.applyRefund')}
      />
      <FormScroll busy={busy} contentContainerStyle={styles.content}>
        {template?.goods.title ? (
          <Card style={styles.card}>
            <Txt style={styles.label}>{$t('refund.refundGoods')}</Txt>
            <RefundedGoods goods={template.goods} />
          </Card>
        ) : null}
        <Card>
          <ChoiceRow
            label={$t('refund.refundType')}
            options={[
              { id: refundOnly, name: $t('refund.refundOnly') },
              { id: withReturn, name: $t('refund.returnRefund') },
            ]}
            selectedId={refundType}
            onSelect={chooseType}
          />
          {template ? (
            <>
              <ChoiceRow
                label={$t('refund.refundReason')}
                placeholder={$t('refund.pleaseSelectReason')}
                options={template.reasons}
                selectedId={reasonId}
                onSelect={setReasonId}
              />
              <AmountRow template={template} typed={typed} onType={setTyped} />
            </>
          ) : null}
        </Card>
        {template ? (
          <Card style={styles.card}>
            <Txt style={styles.label}>{$t('refund.description')}</Txt>
            <AutoHeightTextInput
              minLines={3}
              value={description}
              onChangeText={setDescription}
              label={$t('refund.description')}
              placeholder={$t('refund.descriptionPlaceholder')}
              style={type.body}
            />
            <Txt style={styles.label}>{$t('refund.evidence')}</Txt>
            <UploadCard
              initImgList={evidences}
              selectNum={maxPictures}
              width={96}
              height={96}
              addIconType="plus"
              addLabelText={$t('refund.uploadEvidence')}
              onImageChange={setEvidences}
              onUploading={setUploading}
            />
          </Card>
        ) : (
          <LoadStatus
            loading={loading}
            error={error}
            text={$t(failed ? 'refund.failedToGetRefundInfo' : 'refund.refundInfoError')}
            onRetry={failed ? () => void reload() : undefined}
          />
        )}
      </FormScroll>
      {template ? (
        <StickyFooter>
          <PrimaryButton
            text={$t('refund.submit')}
            busy={busy}
            disabled={uploading}
            onPress={() => void run(() => send(template))}
            style={styles.submit}
          />
        </StickyFooter>
      ) : null}
    </View>
  )
}

interface AmountRowProps {
  template: RefundTemplate
  typed?: string
  /**
   * Receives the raw text. Converting it only in send leaves half-typed amounts such as '12.'
   * untouched.
   */
  onType: (text: string) => void
}

/** The refund amount in yuan, the currency of the payment. */
function AmountRow({ template: { maxFee, canEditFee, tip }, typed, onType }: AmountRowProps) {
  // A maximum of 5000 fen becomes '50', which serves as both the displayed limit and the initial
  // value of the field.
  const limit = String(division(maxFee, 100))
  // The field uses ?? so that a cleared field stays empty instead of jumping back to the limit. A
  // tip from the template takes precedence over the general one about the commission fee.
  return (
    <>
      <LabelRow
        label={$t('refund.refundAmount')}
        strong
        style={styles.amountRow}
        after={canEditFee ? <Txt style={styles.label}>{`≤ ¥${limit}`}</Txt> : null}
      >
        {canEditFee ? (
          <View style={styles.amount}>
            <Txt style={type.strong}>¥</Txt>
            <TxtInput
              value={typed ?? limit}
              onChangeText={onType}
              label={$t('refund.refundAmount')}
              keyboardType="decimal-pad"
              maxLength={12}
              style={styles.amountField}
            />
          </View>
        ) : (
          `¥${limit}`
        )}
      </LabelRow>
      <Txt style={styles.tip}>
        {`${canEditFee ? '' : $t('refund.notCanEdit')}${getTransfersTextByKey(tip) || $t('messages.refundCommissionFeeTip')}`}
      </Txt>
    </>
  )
}

/**
 * The minimum height keeps amountRow at touch size whether it holds the input or plain text.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  card: { gap: space.s, paddingVertical: space.m },
  label: { ...type.caption, color: colors.textFaint },
  amountRow: { alignItems: 'center', minHeight: touchTarget },
  amount: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
  amountField: { ...type.strong, width: tpx(72), height: tpx(34) },
  tip: { ...type.caption, color: colors.textFaint, paddingBottom: space.s },
  submit: { flex: 1 },
})
