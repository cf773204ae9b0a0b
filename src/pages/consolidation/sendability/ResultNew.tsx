/*
 * Shows the routes found for the selected goods as cards that can be folded, each with price, time
 * and carriers. Routes and inquiry come from member storage, where the two previous steps have put
 * them; the navigation parameters only provide the destination's label. From here the member can
 * go to the freight calculation or to the details of a route.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { tpx } from '@/base/scale'
import { BottomInset } from '@/components/BottomInset'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { LabelRow } from '@/components/rows/LabelRow'
import { colors, radius, shadow, space, touchTarget, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { LinearGradient } from '@/components/visual/LinearGradient'
import { joinUrl, nowSite } from '@/config/site'
import { $t } from '@/i18n/language'
import type { RouteQuote } from '@/services/mainApi/types'
import { getTransfersTextByKey } from '@/services/translation'
import { useCurrency } from '@/utils/currency'
import { showToast } from '@/utils/messages'
import { haveTokenToNav } from '@/utils/navigation'
import { navigationService } from '@/utils/navigationService'

import { readInquiry } from './inquiry'

/**
 * Built once when the module is loaded, so all renders share the same source object.
 */
const calculatorIcon = { uri: joinUrl(nowSite, '/static/pages/checkSendPackage/compute_icon.png') }

/** "Can I send this?", step 3: the routes for the goods, with price and time. */
export default function ResultNew({ route }: ScreenProps<'ResultNew'>) {
  // The label stands in as the title of a card whose route has no product name. The empty default
  // keeps that title a string when the parameters are missing.
  const { siteNameLabel = '' } = route.params ?? {}
  // Passing the function itself makes React call it on the first render only. Storage is thus read
  // once, and the screen keeps these routes even if a later lookup stores others.
  const [{ routes, inquiry }] = useState(readInquiry)

  // A quote's id may be missing, as the check in viewRouteDetail shows, so the index is added to
  // keep the card keys distinct.
  return (
    <View style={styles.screen}>
      <LinearGradient colors={[colors.accentSoft, colors.page]} style={styles.background} />
      <ScreenHeader backgroundColor="transparent" />
      <View style={styles.header}>
        <Txt role="heading" style={[type.title, styles.grow]}>
          {$t('checkSendPackage.iWantToSend')}「{inquiry.name}」
        </Txt>
        <Press onPress={() => navigationService.navigate('Calculation')} style={styles.calculator}>
          <Picture source={calculatorIcon} style={styles.calculatorIcon} />
          <Txt style={styles.calculatorText}>{$t('checkSendPackage.freightCalculation')}</Txt>
        </Press>
      </View>
      <ScrollView contentContainerStyle={styles.content}>
        {routes.map((quote, index) => (
          <CollapseItem key={`${quote.id}-${index}`} quote={quote} name={siteNameLabel} />
        ))}
        <BottomInset />
      </ScrollView>
    </View>
  )
}

/**
 * Each card holds its own open state and starts unfolded, so folding one leaves the others as they
 * are.
 */
function CollapseItem({ quote, name }: { quote: RouteQuote; name: string }) {
  const [open, setOpen] = useState(true)
  const { nowCurrencySymbol } = useCurrency()

  // The detail screen loads its route by id, so a quote without one only gets a message. The
  // navigation is handed to haveTokenToNav as a callback and doesn't happen directly here.
  const viewRouteDetail = () => {
    if (!quote.id) return showToast($t('messages.noRouteDetailFound'))
    haveTokenToNav(() => navigationService.navigate('ServiceProductDetail', { id: quote.id }))
  }

  // The time and the transport mode appear together, and only if the quote has a time scope. A
  // missing currency symbol or price becomes an empty string, so the word "undefined" never shows
  // in the freight row.
  return (
    <View style={styles.card}>
      <Press aria-expanded={open} onPress={() => setOpen(!open)} style={styles.cardHead}>
        <Txt style={[type.subtitle, styles.grow]}>{getTransfersTextByKey(quote.productName) || name}</Txt>
        <Txt style={styles.allowed}>{$t('checkSendPackage.allow')}✓</Txt>
      </Press>
      {open ? (
        <>
          <LabelRow label={$t('checkSendPackage.estimatedFreight')} strong>
            {`${nowCurrencySymbol ?? ''}${quote.price ?? ''}`}
          </LabelRow>
          {quote.timeScope ? (
            <>
              <LabelRow label={$t('common.days')}>{`${quote.timeScope} ${$t('text.days')}`}</LabelRow>
              <LabelRow label={$t('common.transportMode')}>
                {getTransfersTextByKey(quote.freightType)}
              </LabelRow>
            </>
          ) : null}
          <LabelRow label={$t('checkSendPackage.carrier')}>
            {(quote.carrierList ?? []).map(getTransfersTextByKey).join('|')}
          </LabelRow>
          <Press onPress={viewRouteDetail} style={styles.detail}>
            <Txt style={{ ...type.body, color: colors.accent }}>{$t('actions.viewDetail')}</Txt>
          </Press>
        </>
      ) : null}
    </View>
  )
}

/**
 * The gradient is positioned absolutely and takes no room, so the header and the cards lie over
 * its upper part.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  background: { position: 'absolute', top: 0, left: 0, right: 0, height: tpx(260) },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
  grow: { flex: 1 },
  calculator: { alignItems: 'center', minHeight: touchTarget, maxWidth: tpx(120) },
  calculatorIcon: { width: tpx(28), height: tpx(28) },
  calculatorText: { ...type.caption, color: colors.accent, textAlign: 'center' },
  content: { padding: space.m, gap: space.m },
  card: {
    paddingHorizontal: space.l,
    paddingBottom: space.s,
    borderRadius: radius.l,
    backgroundColor: colors.surface,
    ...shadow.card,
  },
  cardHead: { flexDirection: 'row', alignItems: 'center', minHeight: tpx(48), gap: space.m },
  allowed: { ...type.strong, color: colors.success },
  detail: { alignSelf: 'flex-end', minHeight: touchTarget, justifyContent: 'center' },
})
