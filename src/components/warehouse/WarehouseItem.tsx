/*
 * Shows a warehouse address as labelled lines with copy buttons. Two helpers derive the data from
 * the same record: one gives the lines to display, the other the texts to copy. Most of them then
 * pass through `withMemberCode` with the code from the store, so the component must be rendered
 * inside the store's provider.
 */
import { StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { useAppSelector } from '@/store/hooks'
import { copyText } from '@/utils/copyText'
import { showAlert } from '@/utils/messages'

import { CopyButton } from '../CopyButton'
import { Picture } from '../Picture'
import { Press } from '../Press'
import { colors, radius, space, type } from '../style'
import { Txt } from '../Txt'
import { withMemberCode } from './memberCode'
import { addressLines, addressTexts, type AddressRecord } from './warehouseAddress'

/**
 * Without `addrInfo` an empty record is used, so the labels appear even before there is an
 * address.
 */
export interface WarehouseItemProps {
  addrInfo?: AddressRecord
  /** Whether the record is a pickup site, which shows its name and code as the recipient. */
  isPinkupSite?: boolean
  /** Whether the warehouse's note is shown, also in an alert after "Copy all". */
  showDescription?: boolean
  /**
   * Affects only the button in the header; the lines keep their own copy buttons.
   */
  showCopyAllIcon?: boolean
}

/**
 * Message key used by "Copy all" and by the button of each line, so both confirm in the same way.
 */
const doneKey = 'messages.copySuccess'

/** Warehouse address to which members have their goods sent, with buttons to copy it into a marketplace's form. */
export function WarehouseItem({
  addrInfo = {},
  isPinkupSite = false,
  showDescription = true,
  showCopyAllIcon = true,
}: WarehouseItemProps) {
  // Both calls need the same `isPinkupSite`, or the recipient shown could differ from the one
  // copied.
  const lines = addressLines(addrInfo, isPinkupSite)
  const texts = addressTexts(addrInfo, isPinkupSite)
  const memberCode = useAppSelector(({ user }) => user.memberCode)
  // Applied to the recipient, address and note, both when shown and when copied. A new text that
  // contains the code has to go through it in both places. The title and phone number are used as
  // they are.
  const withCode = (text: string) => withMemberCode(text, memberCode)

  // The alert with the note waits for the copy and appears only if that gave a truthy result. With
  // the note hidden, copying ends without an alert.
  const copyAll = async () => {
    if (!(await copyText(withCode(texts.all), doneKey)) || !showDescription) return
    const close = [{ text: '确定' }]
    // The name is optional in the record, so the alert's title may be empty.
    showAlert(addrInfo.warehouseName ?? '', withCode(lines.note), close, { cancelable: false })
  }
  return (
    <View>
      <View style={styles.header}>
        <Txt numberOfLines={2} style={styles.title}>
          {lines.title}
        </Txt>
        {showCopyAllIcon ? (
          <Press label={`${$t('actions.copy')} ${$t('text.all')}`} onPress={copyAll} style={styles.copyAll}>
            <Picture source={loadImage('copy')} tint={colors.accent} fit="contain" style={styles.icon} />
            <Txt style={styles.copyAllText}>{$t('text.all')}</Txt>
          </Press>
        ) : null}
      </View>
      <Line label={$t('text.recipient')} value={withCode(lines.recipient)} copied={withCode(texts.name)} />
      <Line label={$t('text.phone')} value={lines.phone} copied={texts.mobile} />
      <Line label={$t('text.address')} value={withCode(lines.address)} copied={withCode(texts.address)} />
      {showDescription ? <Line label={$t('text.focusRemark')} value={withCode(lines.note)} /> : null}
    </View>
  )
}

/**
 * Without `copied` the line has no button, as for the note. The check is for undefined, so an
 * empty text still gets one. `copied` is separate from `value` because the two can differ, as with
 * the phone number.
 */
function Line({ label, value, copied }: { label: string; value: string; copied?: string }) {
  return (
    <View style={styles.line}>
      <Txt style={styles.label}>{`${label}：`}</Txt>
      <Txt style={styles.value}>{value}</Txt>
      {copied === undefined ? null : <CopyButton text={copied} of={label} doneKey={doneKey} />}
    </View>
  )
}

/** Height of a copy button's touch target, which must not overlap the next one. */
const copyTargetHeight = tpx(40)

/**
 * The fixed label width aligns the values of all lines in a column. `flex: 1` with `minWidth: 0`
 * lets a long value shrink and wrap instead of pushing the copy button out of the row.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { ...type.subtitle, flex: 1 },
  copyAll: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minHeight: copyTargetHeight,
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  copyAllText: { ...type.caption, color: colors.accent },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: copyTargetHeight,
    paddingVertical: space.xs,
  },
  label: { ...type.body, width: tpx(76), color: colors.textFaint },
  value: { ...type.body, flex: 1, minWidth: 0 },
  icon: { width: tpx(14), height: tpx(14) },
})
