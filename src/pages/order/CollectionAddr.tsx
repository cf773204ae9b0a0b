import { StyleSheet, View, type ImageSourcePropType } from 'react-native'

import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { copyText } from '@/utils/copyText'

import {
  addressLine,
  contactLine,
  copiedAddress,
  shownAddress,
  type CollectionAddress,
} from './collectionAddress'

interface CollectionAddrProps {
  addrInfo?: CollectionAddress
  isPickupSite?: boolean
  icon?: ImageSourcePropType
  showIcon?: boolean
  showTitle?: boolean
  showCopyIcon?: boolean
  showMoreIcon?: boolean
}

const noAddress: CollectionAddress = { concatInfos: [] }

/** An address with its contact. */
export function CollectionAddr({
  addrInfo = noAddress,
  isPickupSite = false,
  icon,
  showIcon = false,
  showTitle = true,
  showCopyIcon = true,
  showMoreIcon = false,
}: CollectionAddrProps) {
  const { warehouseName, description, addressType } = shownAddress(addrInfo)
  const pickup = Number(addressType) === 1 ? `[${$t('common.selfPickup')}]` : ''
  return (
    <View style={styles.card}>
      {showIcon && icon ? <Picture source={icon} style={styles.icon} /> : null}
      <View style={styles.lines}>
        {showTitle && warehouseName ? <Txt style={type.strong}>{warehouseName}</Txt> : null}
        {description ? <Txt style={styles.note}>{description}</Txt> : null}
        <View style={styles.contact}>
          <Txt selectable style={styles.name}>
            {contactLine(addrInfo, isPickupSite) + pickup}
          </Txt>
          {showCopyIcon ? (
            <Press
              small
              onPress={() => copyText(copiedAddress(addrInfo, isPickupSite), 'messages.copySuccess')}
            >
              <Txt style={styles.copy}>{$t('orderDetail.copy')}</Txt>
            </Press>
          ) : null}
          {showMoreIcon ? (
            <Picture source={loadImage('right')} fit="contain" tint={colors.textFaint} style={styles.more} />
          ) : null}
        </View>
        <Txt selectable numberOfLines={2} style={type.strong}>
          {addressLine(addrInfo)}
        </Txt>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.s },
  icon: { width: tpx(31), height: tpx(31), borderRadius: radius.pill },
  lines: { flex: 1, gap: space.xs },
  note: {
    ...type.caption,
    padding: space.s,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.s,
    color: colors.textSoft,
  },
  contact: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { ...type.body, flexShrink: 1, color: colors.textSoft },
  copy: { ...type.body, color: colors.accent },
  more: { width: tpx(14), height: tpx(14), marginLeft: 'auto' },
})
