/*
 * Shows the shop's guarantees in a scrolling sheet, each with the same badge, a heading and an
 * explanation. The texts come from the translations, and the parent opens the sheet through `ref`.
 */
import type { Ref } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import type { PopupHandle } from '@/components/overlays/popupHandle'
import { TitledSheet } from '@/components/overlays/TitledSheet'
import { Picture } from '@/components/Picture'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'

/**
 * Each entry stands for two translation keys: `fastRefund` gives the heading `goods.fastRefund`
 * and the text `goods.fastRefundDesc`. A new entry needs both. The entries are also React keys, so
 * they must be unique, and their order is the order on screen.
 */
const promises = ['procurementEffectiveness', 'fastRefund', 'disclaimer']

/** The shop's guarantees for goods that it buys for members. */
export const ServiceGuaranteeModal = ({ ref }: { ref: Ref<PopupHandle> }) => (
  <TitledSheet ref={ref} title={$t('goods.serviceGuarantee')} height={tpx(600)}>
    <ScrollView contentContainerStyle={styles.list}>
      {promises.map((promise) => (
        <View key={promise} style={styles.entry}>
          <View style={styles.badge}>
            <Picture source={loadImage('safe')} fit="contain" style={styles.icon} />
          </View>
          <View style={styles.text}>
            <Txt style={type.strong}>{$t(`goods.${promise}`)}</Txt>
            <Txt style={styles.words}>{$t(`goods.${promise}Desc`)}</Txt>
          </View>
        </View>
      ))}
    </ScrollView>
  </TitledSheet>
)

/**
 * `flex: 1` gives the texts the width that the fixed badge leaves, so long explanations wrap
 * instead of running off the sheet.
 */
const styles = StyleSheet.create({
  list: { gap: space.xl, padding: space.l },
  entry: { flexDirection: 'row', gap: space.m },
  badge: {
    width: tpx(32),
    height: tpx(32),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: colors.accentSoft,
  },
  icon: { width: tpx(18), height: tpx(18) },
  text: { flex: 1, gap: space.xs },
  words: { ...type.body, color: colors.textSoft },
})
