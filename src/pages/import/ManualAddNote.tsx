import { CommonActions } from '@react-navigation/native'
import { StyleSheet, View } from 'react-native'

import { Press } from '@/components/Press'
import { colors, space, type } from '@/components/style'
import { Txt } from '@/components/Txt'
import { $t } from '@/i18n/language'
import { navigationService } from '@/utils/navigationService'

/** Opens the forecast screen, or returns to it if the import was opened from there. */
const openForecasts = () =>
  navigationService.dispatch(CommonActions.navigate('ForecastMultiple', undefined, { pop: true }))

/** Link to the manual forecast, for orders that the import can't read. */
export const ManualAddNote = () => (
  <View style={styles.note}>
    <Txt style={styles.text}>{$t('messages.manualAddGuide')}</Txt>
    <Press small onPress={openForecasts}>
      <Txt style={styles.link}>{$t('common.manualAddPackage')}</Txt>
    </Press>
  </View>
)

const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
    borderTopWidth: 1,
    borderColor: colors.line,
    backgroundColor: colors.surface,
  },
  text: { ...type.caption, flex: 1, color: colors.textSoft },
  link: { ...type.strong, color: colors.accent },
})
