/*
 * Draws one pickup point as a card and turns it into an address draft on request. The button
 * stores the draft and then opens `EditAddress`, which reads that draft once when it is created.
 * The draft is therefore the only channel for the outlet's data, and the route carries just a
 * flag.
 */
import { StyleSheet, View } from 'react-native'

import { parseFlag } from '@/base/json'
import { tpx } from '@/base/scale'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import type { PickupPoint } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { navigationService } from '@/utils/navigationService'

import { storeAddressDraft, pickupDraft } from './addressDraft'

/** A self-pickup outlet, with a button to add it to the member's addresses. */
export function CourierPickupPointListItem({ itemData }: { itemData: PickupPoint }) {
  const { siteName, siteCode, country, province, city, district, detailAddress, remark } = itemData
  // `||` also skips an empty mobile number, so the landline is shown then.
  const phone = itemData.contactMobile || itemData.contactPhone
  const weight = itemData.maxPackageWeight
  // Selects the status text below.
  const isEnabled = parseFlag(itemData.status)
  // A missing phone leaves undefined or an empty string here, and the filter removes both. A
  // weight of 0, an empty one or one that is not a number is dropped too, while 30 gives "30KG".
  // The status is always present. Labels serve as React keys, so they must differ from each other.
  const facts = [
    phone && [$t('pickupPoint.contactPhone'), phone],
    Number(weight) ? [$t('pickupPoint.maxWeight'), `${weight}KG`] : undefined,
    [$t('common.status'), $t(isEnabled ? 'text.enabled' : 'text.disabled')],
  ].filter((fact) => fact !== undefined && fact !== '')

  // The draft must be stored before navigating, because the form reads it during its first render.
  // `add` is left out of the parameters on purpose of order: with it, the form would remove the
  // draft before reading it.
  const addAsAddress = () => {
    storeAddressDraft(pickupDraft(itemData))
    navigationService.navigate('EditAddress', { addPickSite: true })
  }

  // Missing region levels become "-", so the position of each level stays recognisable: "A", "",
  // "C" and undefined give "A---C--". A missing name still shows the code in brackets.
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <Picture source={loadImage('store')} tint={colors.accent} fit="contain" style={styles.icon} />
        <Txt style={styles.name}>{`${siteName ?? ''}(${siteCode ?? ''})`}</Txt>
      </View>
      <View style={styles.row}>
        <Picture
          source={loadImage('countryaddr')}
          tint={colors.textFaint}
          fit="contain"
          style={styles.icon}
        />
        <View style={styles.lines}>
          <Txt style={type.body}>
            {[country, province, city, district].map((name) => name || '-').join('-')}
          </Txt>
          <Txt style={type.body}>{detailAddress}</Txt>
        </View>
      </View>
      <View style={styles.row}>
        <Txt style={styles.hint}>{`${$t('common.remark')}:`}</Txt>
        <View style={styles.lines}>
          <View style={styles.facts}>
            {facts.map(([label, value]) => (
              <Txt key={label} style={styles.hint}>{`${label}: ${value}`}</Txt>
            ))}
          </View>
          {remark ? <Txt style={styles.hint}>{getTransfersTextByKey(remark)}</Txt> : null}
        </View>
      </View>
      <Press onPress={addAsAddress} style={styles.button}>
        <Txt style={styles.buttonText}>{$t('pickupPoint.addAsAddress')}</Txt>
      </Press>
    </View>
  )
}

/**
 * `minWidth: 0` together with `flex: 1` lets a long name shrink to the row and wrap beside the
 * icon.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.s,
    marginHorizontal: space.m,
    marginTop: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  icon: { width: tpx(18), height: tpx(18), marginTop: tpx(1) },
  name: { ...type.strong, flex: 1, minWidth: 0 },
  lines: { flex: 1, gap: space.xs },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m },
  hint: { ...type.caption, color: colors.textSoft },
  button: {
    alignSelf: 'flex-end',
    minHeight: touchTarget,
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  buttonText: { ...type.strong, color: colors.accent },
})
