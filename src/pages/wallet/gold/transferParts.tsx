/*
 * Draws the pieces of a transfer form without keeping any state: values come in through props and
 * changes go out through callbacks, so the form that uses them owns the date, the voucher
 * addresses and the flags. The labelled row is the base, and the date row is that row with a
 * pressable as its value. The voucher block reports a running upload through `onUploading`, and
 * the footer blocks its main button while `uploading` is set, so the form has to carry that flag
 * from one to the other.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { UploadCard } from '@/components/upload/UploadCard'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

// Parts of the forms for new bank transfers and for the correction of rejected transfers.

interface TransferRowProps {
  /**
   * Key for `loadImage`, not an image source.
   */
  icon: string
  /** Translation key. */
  name: string
  /** Value of the row: a text, or an input. */
  children: ReactNode
  /** Whether the member can change the value. */
  editable?: boolean
}

/**
 * A plain string is wrapped in selectable text, so that the member can copy it. Any other child is
 * rendered as it is and brings its own text style. JSX with several expressions arrives as an
 * array, not as a string, so build one template string for it: bare text directly inside a `View`
 * is an error on native platforms. `editable` only adds the edit icon.
 */
export const TransferRow = ({ icon, name, children, editable }: TransferRowProps) => (
  <View style={styles.row}>
    <Picture source={loadImage(icon)} fit="contain" style={styles.icon} />
    <Txt style={styles.name}>{$t(name)}</Txt>
    <View style={styles.value}>
      {typeof children === 'string' ? (
        <Txt selectable style={styles.text}>
          {children}
        </Txt>
      ) : (
        children
      )}
    </View>
    {editable ? <Picture source={loadImage('editInput')} fit="contain" style={styles.edit} /> : null}
  </View>
)

/**
 * An undefined or empty date shows the prompt in the placeholder colour instead. `onPress` is
 * attached whether or not `editable` is set, since that flag only reaches the icon of the row.
 */
export const DateRow = ({
  date,
  editable,
  onPress,
}: {
  date?: string
  editable?: boolean
  onPress: () => void
}) => (
  <TransferRow icon="bankDate" name="goldRecharge.offlineTransferDate" editable={editable}>
    <Press onPress={onPress} style={styles.date}>
      <Txt style={[styles.text, !date && styles.missing]}>{date || $t('goldRecharge.selectTime')}</Txt>
    </Press>
  </TransferRow>
)

interface VouchersProps {
  /** URLs of the vouchers that exist already. */
  initial?: string[]
  limit?: number
  /**
   * Nothing here stores the addresses, so the parent has to keep the list that it receives.
   */
  onChange: (addresses: string[]) => void
  onUploading: (uploading: boolean) => void
}

export const Vouchers = ({ initial, limit, onChange, onUploading }: VouchersProps) => (
  <View style={styles.vouchers}>
    <Txt style={styles.name}>{$t('goldRecharge.uploadVoucher')}</Txt>
    <UploadCard
      initImgList={initial}
      selectNum={limit}
      width={58}
      height={58}
      uploadImg="cameraLine"
      addIconType="camera"
      onImageChange={onChange}
      onUploading={onUploading}
    />
  </View>
)

interface SubmittedNoticeProps {
  /** The transferred amount and the gold for it, with currency symbols. */
  amount: string
  /**
   * Text that is translated already, unlike `confirm` of the footer, which is a key.
   */
  button: string
  onPress: () => void
}

/** Shown after the transfer has been submitted. */
export const SubmittedNotice = ({ amount, button, onPress }: SubmittedNoticeProps) => (
  <View style={styles.filed}>
    <Picture source={loadImage('rechargeSuccessIcon')} fit="contain" style={styles.success} />
    <Txt role="heading" style={styles.done}>
      {$t('goldRecharge.submitSuccess')}
    </Txt>
    <Txt style={type.body}>
      {$t('goldRecharge.rechargeAmount')}：<Txt style={styles.amount}>{amount}</Txt>
    </Txt>
    <Txt style={styles.soft}>{$t('goldRecharge.estimatedArrivalTime')}</Txt>
    <PrimaryButton text={button} onPress={onPress} style={styles.button} />
  </View>
)

interface TransferFootProps {
  /**
   * Set while the submit runs. It also disables cancelling, whereas an upload blocks the main
   * button alone, so the member can still leave during an upload.
   */
  busy: boolean
  /** Whether a voucher is still uploading. The transfer can't be submitted until the upload ends. */
  uploading: boolean
  /** Translation key of the main button. */
  confirm: string
  onCancel: () => void
  onConfirm: () => void
}

export const TransferFoot = ({ busy, uploading, confirm, onCancel, onConfirm }: TransferFootProps) => (
  <View style={styles.foot}>
    <ButtonRow narrow buttons={[{ text: $t('actions.cancel'), onPress: onCancel, disabled: busy }]} />
    <PrimaryButton
      text={$t(confirm)}
      busy={busy}
      disabled={uploading}
      onPress={onConfirm}
      style={styles.confirm}
    />
  </View>
)

/**
 * A row takes the larger of the touch target and the scaled 46, so a small scale can't make it too
 * low to hit. `minWidth: 0` lets a long value shrink instead of pushing the edit icon out of the
 * row. The automatic top margin moves the button of the notice to the bottom, which needs `flex:
 * 1` on `filed`.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: Math.max(touchTarget, tpx(46)),
  },
  icon: { width: tpx(18), height: tpx(18) },
  edit: { width: tpx(14), height: tpx(14) },
  name: { ...type.body, color: colors.textSoft },
  value: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  text: { ...type.body, textAlign: 'right', flexShrink: 1 },
  missing: { color: colors.placeholder },
  date: { flex: 1, minHeight: touchTarget, justifyContent: 'center' },
  vouchers: { gap: space.m, paddingTop: space.m },
  filed: { flex: 1, alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  foot: { flexDirection: 'row', gap: space.m, paddingTop: space.m, paddingHorizontal: space.l },
  confirm: { flex: 2 },
  success: { width: tpx(72), height: tpx(72) },
  done: { ...type.subtitle, textAlign: 'center' },
  amount: { ...type.subtitle, color: colors.accent },
  soft: { ...type.caption, color: colors.textSoft, textAlign: 'center' },
  button: { alignSelf: 'stretch', marginTop: 'auto' },
})
