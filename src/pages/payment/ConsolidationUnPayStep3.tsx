/*
 * Renders the outcome of an order purely from the route parameters: the component sends no request
 * and keeps no state. The success mark and the waiting tip are the same for each order, while the
 * order number, weight and product name depend on what the previous screen passed. The back arrow
 * in the header and the button at the end share one handler. The only other action copies the
 * order number.
 */
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { PrimaryButton } from '@/components/PrimaryButton'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { Card } from '@/components/rows/Card'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, space, type } from '@/components/style'
import { Tip } from '@/components/Tip'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { getTransfersTextByKey } from '@/services/translation'
import { copyText } from '@/utils/copyText'
import { saveGetback } from '@/utils/navigation'

/** Result screen of a new order that is paid after the warehouse has packed and weighed it. */
export default function ConsolidationUnPayStep3({
  navigation,
  route,
}: ScreenProps<'ConsolidationUnPayStep3'>) {
  // All parameters are optional here. If the screen is opened without any, the empty object keeps
  // the destructuring from throwing and the fallbacks below take over.
  const { deliveryOrderCode, totalGrossWeight, productName } = route.params ?? {}
  // Shared by the header and the button, so both ways out behave the same.
  const goBack = () => saveGetback(navigation)
  // An undefined or empty order number shows a dash and no copy button, so the dash itself can't
  // be copied. The weight falls back to '--.--' through `||`, which means that a numeric 0 is
  // shown as unknown too. The route row is left out entirely without a product name, which is
  // otherwise a key that has to be translated before display.
  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={$t('consolidationStep1.title')}
        backgroundColor="rgba(0,0,0,0)"
        onLeftClick={goBack}
      />
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.result}>
          <Picture
            source={loadImage('cycleChecked')}
            tint={colors.success}
            fit="contain"
            style={styles.tick}
          />
          <Txt role="heading" style={styles.done}>
            {$t('common.success')}
          </Txt>
        </View>
        <Tip text={$t('messages.waitPackaging')} width="auto" />
        <Card>
          <Txt style={styles.label}>{$t('common.consolidationOrderNumber')}</Txt>
          <View style={styles.number}>
            <Txt selectable style={type.subtitle}>
              {deliveryOrderCode || '-'}
            </Txt>
            {deliveryOrderCode ? (
              <Press small onPress={() => copyText(deliveryOrderCode)}>
                <Txt style={styles.copy}>{$t('text.copy')}</Txt>
              </Press>
            ) : null}
          </View>
        </Card>
        <Card>
          <LabelRow label={$t('text.totalWeight')}>{String(totalGrossWeight || '--.--')}</LabelRow>
          {productName ? (
            <LabelRow label={$t('text.route')}>{getTransfersTextByKey(productName)}</LabelRow>
          ) : null}
        </Card>
        <PrimaryButton text={$t('actions.back')} onPress={goBack} style={styles.back} />
        <BottomInset />
      </ScrollView>
    </View>
  )
}

/**
 * Where an entry of `type` is spread, the colour follows it, because the later key wins. Put
 * before the spread, it could be overridden by a colour from the shared text style.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m },
  result: { alignItems: 'center', gap: space.s, paddingVertical: space.l },
  tick: { width: tpx(100), height: tpx(100) },
  done: { ...type.title, color: colors.success },
  label: { ...type.body, color: colors.textSoft },
  number: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m, paddingVertical: space.xs },
  copy: { ...type.body, color: colors.accent },
  back: { marginTop: space.m },
})
