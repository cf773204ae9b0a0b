/*
 * Lets the member edit the customs declaration of a parcel: its goods lines, customs code and
 * remark. The values live in useDeclaration; each field is controlled and reports only its own
 * part through change, and the confirm button hands over to save. The total is not stored but
 * computed from the lines on each render. Until there is a declaration, LoadStatus takes the place
 * of the form and its footer.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { formatDecimalToNumber } from '@/base/decimal'
import { tpx } from '@/base/scale'
import { ButtonRow } from '@/components/ButtonRow'
import { StickyFooter } from '@/components/StickyFooter'
import { AutoHeightTextInput } from '@/components/form/AutoHeightTextInput'
import { FormScroll } from '@/components/form/FormScroll'
import { LoadStatus } from '@/components/LoadStatus'
import { Picture } from '@/components/Picture'
import { Press } from '@/components/Press'
import { LabelRow } from '@/components/rows/LabelRow'
import { ScreenHeader } from '@/components/ScreenHeader'
import type { ScreenProps } from '@/components/screenMap'
import { colors, radius, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { loadImage } from '@/config/images'
import { $t } from '@/i18n/language'
import { FieldRow, FormCard, FormRow } from '@/pages/parcels/forecast/ForecastForm'
import { declaredTotal } from '@/pages/parcels/goodsLines/declaredLines'
import { DeclaredLinesEditor } from '@/pages/parcels/goodsLines/DeclaredLinesEditor'
import { saveGetback } from '@/utils/navigation'

import { routeText } from '../routeText'
import { useDeclaration } from './useDeclaration'

const maxCodeLength = 13
/**
 * Removes everything but digits before cutting, so that separators do not use up the length:
 * "1234.56-78" becomes 12345678. It runs on every change, because a numeric keyboard does not keep
 * other characters out of pasted text.
 */
const toCustomsCode = (text: string) => text.replace(/\D/g, '').slice(0, maxCodeLength)
const pleaseInput = (text: string) => $t('messages.pleaseInput', { text })

export default function DeclarationEditItemForm({
  navigation,
  route,
}: ScreenProps<'DeclarationEditItemForm'>) {
  // If this comes out empty, LoadStatus below gets the text for missing data.
  const id = routeText(route.params?.id)
  const { parcel, declaration, loaded, saving, change, save } = useDeclaration(id)
  // Shared by the header's back button and Cancel. Neither of them calls save first.
  const leave = () => saveGetback(navigation)
  // Retry is offered only after a failed load. While saving, the form is marked busy and the
  // confirm button is disabled and reads as loading, so a second tap does not start another save.
  // The button also stays disabled as long as the parcel has no id. The total becomes a number
  // first because toFixed exists only on numbers; 12.5 is then shown as 12.50.
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('parcel.editDeclarationItem')} onLeftClick={leave} />
      {!declaration ? (
        <LoadStatus
          loading={loaded.loading}
          error={loaded.error}
          text={id ? undefined : $t('text.noData')}
          onRetry={loaded.failed ? loaded.reload : undefined}
        />
      ) : (
        <>
          <FormScroll busy={saving} contentContainerStyle={styles.content}>
            <Txt selectable style={type.strong}>
              {`${$t('parcel.firstWaybillNo')}: ${parcel?.firstWaybillNo ?? ''}`}
            </Txt>
            <Hint />
            <DeclaredLinesEditor lines={declaration.lines} onChange={(lines) => change({ lines })} />
            <FormCard>
              <LabelRow label={`${$t('goods.totalPrice')}(¥)`}>
                <Txt style={styles.total}>
                  {formatDecimalToNumber(declaredTotal(declaration.lines)).toFixed(2)}
                </Txt>
              </LabelRow>
              <FieldRow
                label={$t('parcel.itemCustomsCode')}
                placeholder={pleaseInput($t('parcel.itemCustomsCode'))}
                keyboardType="numeric"
                value={declaration.itemCustomsCode}
                onChangeText={(text) => change({ itemCustomsCode: toCustomsCode(text) })}
              />
              <FormRow label={$t('parcel.remark')}>
                <AutoHeightTextInput
                  label={$t('parcel.remark')}
                  placeholder={pleaseInput($t('parcel.remark'))}
                  value={declaration.remark}
                  onChangeText={(remark) => change({ remark })}
                  style={styles.remark}
                />
              </FormRow>
            </FormCard>
          </FormScroll>
          <StickyFooter>
            <ButtonRow
              buttons={[
                { text: $t('actions.cancel'), onPress: leave },
                {
                  text: $t(saving ? 'messages.loading' : 'actions.sure'),
                  isPrimary: true,
                  disabled: saving || !parcel?.id,
                  onPress: save,
                },
              ]}
            />
          </StickyFooter>
        </>
      )}
    </View>
  )
}

/** Explains why the English names matter, until the member closes it. */
function Hint() {
  // The choice is kept in this component alone, so the hint is back the next time the form is
  // mounted. Closing it does not touch the declaration.
  const [isShown, setIsShown] = useState(true)
  if (!isShown) return null
  return (
    <View style={styles.hint}>
      <Picture source={loadImage('info')} fit="contain" tint={colors.warning} style={styles.icon} />
      <Txt style={styles.hintText}>{$t('parcel.editDeclarationItemTip')}</Txt>
      <Press small label={$t('actions.close')} onPress={() => setIsShown(false)}>
        <Picture source={loadImage('close')} fit="contain" tint={colors.textFaint} style={styles.icon} />
      </Press>
    </View>
  )
}

/**
 * The hint's text has flex 1 and takes the width between the two icons, wrapping instead of
 * pushing the close button out. The remark has a minimum width of 0 so that it can shrink beside
 * its label.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.page },
  content: { gap: space.m, padding: space.m, paddingBottom: space.xl },
  hint: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
  hintText: { ...type.caption, flex: 1 },
  icon: { width: tpx(14), height: tpx(14) },
  total: { ...type.strong, color: colors.price },
  remark: { flex: 1, minWidth: 0, textAlign: 'right' },
})
