/*
 * Loads one refund by its id and shows its state, the return instructions and the recorded facts.
 * The raw response passes through parseRefund on each render, and the parts below read only the
 * parsed result. The parsed status decides whether the return address and ReturnForm appear, and
 * ReturnForm asks for a reload through reloadChanged once it has sent the parcel. The refund is
 * also reloaded on refocus and on return to the foreground, so a state that changed in the
 * meantime replaces the old one.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { division } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { previewImages } from '@/components/preview/previewImages'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { requireData, useLoad } from '@/components/useLoad'
import { useOnForeground } from '@/components/useOnForeground'
import { useOnRefocus } from '@/components/useOnRefocus'
import { $t } from '@/i18n/language'
import { mallApi } from '@/services/mallApi'
import { getTransfersTextByKey } from '@/services/translation'
import { copyText } from '@/utils/copyText'

import { RefundedGoods } from './RefundedGoods'
import { parseRefund } from './refundRecords'
import { isRefundOpen, isReturnDue, refundStateText } from './refundRules'
import { ReturnForm } from './ReturnForm'

/**
 * Derived from the parser, so a field added to or removed from parseRefund is checked here by the
 * compiler.
 */
type Refund = ReturnType<typeof parseRefund>

/** The state of a refund, and what the member has to do for it. */
export default function RefundDetail({ navigation, route }: ScreenProps<'OrderDetailTbGlobalRefundDetail'>) {
  const { bottom } = useSafeAreaInsets()
  const { refundId } = route.params ?? {}
  // Without a refundId the loader returns undefined instead of a promise, so no request is made.
  // The id is the request's only input and therefore its only dependency.
  const { data, loading, failed, error, isOutdated, reload, reloadChanged } = useLoad<unknown>(
    () =>
      refundId
        ? mallApi.getGlobalTbGoodsRefundDetail({ refundId }, { quiet: true }).then(requireData)
        : undefined,
    [refundId],
  )
  useOnRefocus(() => void reload())
  useOnForeground(() => void reload())

  // Covers loading, failure and a missing refundId; a retry is offered only after a failure. The
  // hooks must stay above this early return, because React needs the same hooks in the same order
  // on each render.
  if (!data) {
    return (
      <View style={styles.screen}>
        <ScreenHeader title={$t('refund.refundInfo')} />
        <LoadStatus
          loading={loading}
          error={error}
          text={$t('refund.failedToGetRefundDetail')}
          onRetry={failed ? () => void reload() : undefined}
        />
      </View>
    )
  }
  // Malformed data doesn't throw here: unreadable fields become undefined and evidences becomes an
  // empty list, so each part below copes with its own missing value.
  const refund = parseRefund(data)
  // The status is text after parsing, but isRefundOpen compares with numbers, hence Number():
  // '100' becomes 100 and loses the accent colour, while a missing status becomes NaN and counts
  // as open. When the data is outdated, a load status with a retry takes the heading's place and
  // the rest stays visible. The assertion on refundId relies on the loader making no request
  // without one.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={$t('refund.refundInfo')} />
      <FormScroll contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xl }]}>
        <Card style={styles.card}>
          {isOutdated ? (
            <LoadStatus loading={loading} error={error} onRetry={() => void reload()} />
          ) : (
            <Txt role="heading" style={[type.title, isRefundOpen(Number(refund.status)) && styles.open]}>
              {refundStateText(refund.status) ?? $t('refund.status.unknown')}
            </Txt>
          )}
          {refund.remark ? <Txt style={type.body}>{getTransfersTextByKey(refund.remark)}</Txt> : null}
        </Card>
        {isReturnDue(refund.status) ? (
          <Card style={styles.card}>
            <Txt style={type.strong}>{$t('refund.returnLogisticsInfo')}</Txt>
            <ReturnAddress address={refund.returnAddress} />
            <ButtonRow
              buttons={[
                {
                  text: $t('refund.contactWarehouseService'),
                  // With pop, React Navigation goes back to a ClientPage already in the stack
                  // instead of adding a second one.
                  onPress: () => navigation.navigate('ClientPage', undefined, { pop: true }),
                },
              ]}
            />
            <ReturnForm refundId={refundId!} onSent={reloadChanged} />
          </Card>
        ) : null}
        <RefundFacts refund={refund} />
      </FormScroll>
    </View>
  )
}

/**
 * parseRefund leaves the whole address undefined when its address text is missing, so a name or
 * phone alone shows nothing. The default for address only satisfies the type.
 */
function ReturnAddress({ address: returnAddress }: { address: Refund['returnAddress'] }) {
  if (!returnAddress) return null
  const { name, phone, address = '' } = returnAddress
  // Missing parts are dropped before joining, so a name and an address without a phone are copied
  // with a single space between them.
  return (
    <View>
      {name ? <LabelRow label={$t('refund.receiverName')}>{name}</LabelRow> : null}
      {phone ? <LabelRow label={$t('refund.receiverContact')}>{phone}</LabelRow> : null}
      <LabelRow label={$t('refund.receiverAddress')}>{address}</LabelRow>
      <Press
        small
        onPress={() => void copyText([name, phone, address].filter(Boolean).join(' '))}
        style={styles.copy}
      >
        <Txt style={styles.link}>{$t('refund.copyAddress')}</Txt>
      </Press>
    </View>
  )
}

function RefundFacts({ refund }: { refund: Refund }) {
  const { goods, seller, fee, reason, description, evidences, purchaseId, createTime } = refund
  // Rows without a value are skipped below. The fee is compared with undefined rather than tested
  // for truth, so a fee of 0 still gets a row; 1250 fen is shown as ¥12.5.
  const facts: [string, string | undefined][] = [
    ['refund.refundAmount', fee === undefined ? undefined : `¥${division(fee, 100)}`],
    ['refund.refundReason', getTransfersTextByKey(reason)],
    ['refund.purchaseOrderId', purchaseId],
    ['waitForPredictionOrderComp.createTime', createTime],
  ]
  // Pressing a picture passes the whole list with its index, so the preview can page through the
  // others. Labels count from 1.
  return (
    <Card style={styles.card}>
      {seller ? <Txt style={type.strong}>{getTransfersTextByKey(seller)}</Txt> : null}
      <RefundedGoods goods={goods} />
      <View>
        {facts.map(([label, value]) =>
          value ? (
            <LabelRow key={label} label={$t(label)}>
              {value}
            </LabelRow>
          ) : null,
        )}
      </View>
      {description ? (
        <>
          <Txt style={styles.label}>{$t('refund.refundDescription')}</Txt>
          <Txt selectable style={type.body}>
            {description}
          </Txt>
        </>
      ) : null}
      {evidences.length ? (
        <>
          <Txt style={styles.label}>{$t('refund.refundEvidence')}</Txt>
          <View style={styles.pictures}>
            {evidences.map((picture, index) => (
              <Press
                key={picture}
                label={`${$t('refund.refundEvidence')} ${index + 1}`}
                onPress={() => previewImages(evidences, index)}
              >
                <Picture source={picture} style={styles.picture} />
              </Press>
            ))}
          </View>
        </>
      ) : null}
    </Card>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  card: { gap: space.s, paddingVertical: space.m },
  open: { color: colors.accent },
  label: { ...type.body, color: colors.textSoft },
  copy: { alignSelf: 'flex-end', paddingVertical: space.xs },
  link: { ...type.body, color: colors.accent },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  picture: { width: tpx(72), height: tpx(72), borderRadius: radius.m, backgroundColor: colors.field },
})
