/*
 * Shows a description and a button that navigates to the route `TaobaoOrderInputPage`, where the
 * import itself takes place.
 */
import { StyleSheet, View } from 'react-native'

import { PrimaryButton } from '@/components/PrimaryButton'
import { ScreenHeader } from '@/components/ScreenHeader'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { navigationService } from '@/utils/navigationService'

/** Explains the import of Taobao orders, and links to it. */
export default function OrderInputTaobaoPage() {
  // The route in the button has the same words as this component's name in another order, so take
  // care not to swap them when renaming either.
  return (
    <View style={styles.screen}>
      <ScreenHeader border title={$t('taobao.orderInput')} />
      <View style={styles.content}>
        <Txt style={styles.text}>{$t('taobao.orderInputDescription')}</Txt>
        <PrimaryButton
          text={$t('taobao.importFromTaobao')}
          onPress={() => navigationService.navigate('TaobaoOrderInputPage')}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.surface },
  content: { gap: space.xl, padding: space.xl },
  text: { ...type.body, textAlign: 'center', color: colors.textSoft },
})
